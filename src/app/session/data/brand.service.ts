import { Service } from '@angular/core';
import { installedPackageId } from '#core/native/installed-app';
import { ApiService } from '#core/remote/api.service';
import { wait } from '#core/base/wait';
import { live } from '#core/state/live';
import { BrandAnswer, brandNameOf, brandOf, brandVariables } from './brand';

/** How long the cover stays after the colours have changed. */
const SETTLING = 200;
/** How long the cover waits for the brand on a slow network. */
const PATIENCE = 3000;

@Service()
export class BrandService extends ApiService {
  /** Gives the app the look of its brand, the first time behind a cover. */
  async load(): Promise<void> {
    if (this.state.brand.id) return this.apply();
    const loaded = Promise.race([this.apply(), wait(PATIENCE)]);
    await Promise.all([this.loader.hold(() => loaded), this.loader.hold(() => loaded, 'isShowLoadingCover')]);
  }

  private async apply(): Promise<void> {
    const name = brandNameOf(await installedPackageId().catch(() => undefined));
    this.state.brand.name = name;
    const reply = await this.hapiGet<BrandAnswer>('load_branding_data', { brand_name: name });
    if (!reply?.data?.brand_pt_id) return;
    const brand = brandOf(name, reply.data);
    for (const [variable, value] of Object.entries(brandVariables(brand))) {
      document.body.style.setProperty(variable, value);
    }
    this.state.brand = live(brand);
    await wait(SETTLING);
  }
}
