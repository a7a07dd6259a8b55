import { globSync } from 'node:fs';
import { join } from 'node:path';
import { addOnce, edit, write } from './edit';

const CLASS = 'app.korvane.push.PushTopicsPlugin';

const PLUGIN = `package app.korvane.push;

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
`;

/** Capacitor's push plugin knows no Firebase topics, so the app brings a plugin of one method. */
export function addPushTopics(app: string): void {
  const sources = join(app, 'src/main/java');
  write(join(sources, `${CLASS.replaceAll('.', '/')}.java`), PLUGIN);
  // The push plugin keeps its own copy of the library off the app's compile classpath.
  const library = 'com.google.firebase:firebase-messaging';
  edit(
    join(app, 'build.gradle'),
    addOnce(library, /implementation project\(':capacitor-android'\)/, `implementation "${library}:25.0.1"\n    `),
  );
  // The bridge takes its plugins in `super.onCreate`.
  const [activity = 'MainActivity.java'] = globSync('**/MainActivity.java', { cwd: sources });
  edit(join(sources, activity), addOnce(CLASS, /super\.onCreate/, `registerPlugin(${CLASS}.class);\n        `));
}
