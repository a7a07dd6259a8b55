import { globSync } from 'node:fs';
import { join } from 'node:path';
import { addOnce, edit, write } from './edit';

/** What no Capacitor plugin does, in plugins of one method each. */
const PLUGINS = {
  // Capacitor's push plugin knows no Firebase topics.
  'app.korvane.push.PushTopicsPlugin': `package app.korvane.push;

import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.google.firebase.messaging.FirebaseMessaging;

@CapacitorPlugin(name = "PushTopics")
public class PushTopicsPlugin extends Plugin {

    @PluginMethod
    public void subscribe(PluginCall call) {
        FirebaseMessaging.getInstance()
            .subscribeToTopic(call.getString("topic"))
            .addOnSuccessListener(nothing -> call.resolve())
            .addOnFailureListener(failure -> call.reject("Cannot subscribe to the topic", failure));
    }
}
`,
  // Only for Android: on iOS, a URL opens the app's settings.
  'app.korvane.settings.AppSettingsPlugin': `package app.korvane.settings;

import android.content.Intent;
import android.net.Uri;
import android.provider.Settings;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

@CapacitorPlugin(name = "AppSettings")
public class AppSettingsPlugin extends Plugin {

    @PluginMethod
    public void open(PluginCall call) {
        Uri app = Uri.fromParts("package", getContext().getPackageName(), null);
        getActivity().startActivity(new Intent(Settings.ACTION_APPLICATION_DETAILS_SETTINGS, app));
        call.resolve();
    }
}
`,
};

export function addPlugins(app: string): void {
  const sources = join(app, 'src/main/java');
  const [activity = 'MainActivity.java'] = globSync('**/MainActivity.java', { cwd: sources });
  for (const [name, source] of Object.entries(PLUGINS)) {
    write(join(sources, `${name.replaceAll('.', '/')}.java`), source);
    // The bridge takes its plugins in `super.onCreate`.
    edit(join(sources, activity), addOnce(name, /super\.onCreate/, `registerPlugin(${name}.class);\n        `));
  }
  // The push plugin keeps its own copy of the library off the app's compile classpath.
  const library = 'com.google.firebase:firebase-messaging';
  edit(
    join(app, 'build.gradle'),
    addOnce(library, /implementation project\(':capacitor-android'\)/, `implementation "${library}:25.0.1"\n    `),
  );
}
