#include "App/AppDelegate.h"
#include "Game.h"
#include "platform/app/Window.h"
#include "platform/audio/Audio.h"
#include "platform/base/Files.h"
#include "platform/host/JavaHost.h"

#include <jni.h>

#include <memory>

// The host loads the library: from now on the game's calls go to the VM.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM *vm, void *) {
    Host::use(std::make_unique<JavaHost>(vm, "com/brambleoak/client/jni/DeviceManager"));
    enrolGame();
    return JNI_VERSION_1_6;
}

// The host's screen is up: its thread for the game enters here and stays until the game ends.
// It says where the unpacked assets lie, and where saved data goes.
extern "C" JNIEXPORT int SDL_main(int count, char **words) {
    if (count > 1) Files::setAssetsDir(words[1]);
    if (count > 2) Files::setWritableDir(words[2]);
    const auto window = Window::open(AppDelegate::ViewTitle, {720, 1280});
    if (!window) return 1;
    window->onBackground = AppDelegate::enteredBackground;
    window->onForeground = AppDelegate::willEnterForeground;
    Audio::open();
    AppDelegate::launchFinished();
    window->run();
    Audio::close();
    return 0;
}

extern "C" JNIEXPORT void JNICALL Java_com_brambleoak_client_jni_DeviceManager_nativeCallAction(JNIEnv *env, jclass,
                                                                                                jstring action,
                                                                                                jstring parameter) {
    AppDelegate::onHostAction(JavaHost::toText(env, action), JavaHost::toText(env, parameter));
}

extern "C" JNIEXPORT void JNICALL
Java_com_brambleoak_willowcrafts_ControllerActivity_nativeCallOnApplicatinStart(JNIEnv *, jclass) {
    AppDelegate::onHostApplicationStart();
}
