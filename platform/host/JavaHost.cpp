/*
 * Calls static Java methods through JNI and brings their answers back as UTF-8 text. The
 * constructor keeps the app's class loader; call() then gets an env for the current thread, opens
 * a frame for its local references, finds class and method, converts the arguments and makes the
 * call. A failed lookup or a Java exception is cleared and comes back as nothing. Classes once
 * found stay in a map as global references until the destructor frees them.
 */
#include "platform/host/JavaHost.h"

#include "platform/base/Log.h"

#include <jni.h>

#include <algorithm>

namespace {

constexpr jint Version = JNI_VERSION_1_6;
constexpr jint LocalReferences = 16;

// A thread of ours joins the VM at its first call and leaves it when it ends.
struct Attachment {
    JavaVM *vm = nullptr;
    ~Attachment() {
        if (vm) vm->DetachCurrentThread();
    }
};

// GetEnv succeeds on a thread that the VM already knows, such as one of Java's own. Such a thread
// gets no Attachment here and so isn't detached at its end; that is left to whoever attached it.
JNIEnv *currentEnv(JavaVM *vm) {
    void *env = nullptr;
    if (vm->GetEnv(&env, Version) == JNI_OK) return static_cast<JNIEnv *>(env);
    if (vm->AttachCurrentThread(&env, nullptr) != JNI_OK) return nullptr;
    thread_local Attachment attachment;
    attachment.vm = vm;
    return static_cast<JNIEnv *>(env);
}

// Frees every local reference made while it lives.
class Frame {
public:
    // A null env also gives a frame that isn't ok, so callers check once for both a failed
    // attachment and a failed push.
    explicit Frame(JNIEnv *env) : env_(env), ok_(env && env->PushLocalFrame(LocalReferences) == 0) {}
    ~Frame() {
        // Null carries no reference over to the outer frame: what must outlive this one has to be
        // a global reference or copied out.
        if (ok_) env_->PopLocalFrame(nullptr);
    }
    Frame(const Frame &) = delete;
    Frame &operator=(const Frame &) = delete;
    explicit operator bool() const { return ok_; }

private:
    JNIEnv *env_;
    bool ok_;
};

// JNI permits few calls while an exception is pending, so it is cleared before the env is used
// again.
bool threw(JNIEnv *env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionClear();
    return true;
}

// Through bytes: the VM's own UTF-8 calls use a dialect that garbles emoji.
jstring fromText(JNIEnv *env, const std::string &text) {
    const auto size = static_cast<jsize>(text.size());
    jbyteArray bytes = env->NewByteArray(size);
    jclass type = env->FindClass("java/lang/String");
    if (threw(env)) return nullptr;
    env->SetByteArrayRegion(bytes, 0, size, reinterpret_cast<const jbyte *>(text.data()));
    jmethodID make = env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    // NewStringUTF is fine for the charset's name: plain ASCII is the same in both dialects.
    return static_cast<jstring>(env->NewObject(type, make, bytes, env->NewStringUTF("UTF-8")));
}

// A jvalue doesn't say which member is set, so the arguments must match the descriptor in order
// and type: a text for Ljava/lang/String;, a double for D, an int for I.
jvalue fromArgument(JNIEnv *env, const HostArgument &argument) {
    jvalue value{};
    if (const auto *text = std::get_if<std::string>(&argument))
        value.l = fromText(env, *text);
    else if (const auto *real = std::get_if<double>(&argument))
        value.d = *real;
    else
        value.i = std::get<int>(argument);
    return value;
}

} // namespace

JavaHost::JavaHost(JavaVM *vm, const char *anyClass) : vm_(vm) {
    JNIEnv *env = currentEnv(vm_);
    const Frame frame(env);
    if (!frame) return;
    jclass known = env->FindClass(anyClass);
    if (threw(env)) return;
    // `known` is itself an object of java.lang.Class, and getClassLoader is looked up there. If
    // any of this fails, loader_ stays null and findClass() uses the VM's own search.
    jmethodID getLoader = env->GetMethodID(env->GetObjectClass(known), "getClassLoader", "()Ljava/lang/ClassLoader;");
    jobject loader = env->CallObjectMethod(known, getLoader);
    // The local reference ends with the frame and belongs to this thread; a global one serves
    // later calls from others too.
    if (!threw(env) && loader) loader_ = env->NewGlobalRef(loader);
}

JavaHost::~JavaHost() {
    JNIEnv *env = currentEnv(vm_);
    if (!env) return;
    for (const auto &[path, type] : classes_) env->DeleteGlobalRef(type);
    env->DeleteGlobalRef(loader_);
}

jclass JavaHost::findClass(JNIEnv *env, std::string_view path) {
    if (const auto known = classes_.find(path); known != classes_.end()) return known->second;
    jobject found = nullptr;
    if (loader_) {
        // loadClass wants dots where JNI paths have slashes: "java/lang/String" becomes
        // "java.lang.String".
        std::string name(path);
        std::replace(name.begin(), name.end(), '/', '.');
        jmethodID load =
            env->GetMethodID(env->GetObjectClass(loader_), "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
        found = env->CallObjectMethod(loader_, load, env->NewStringUTF(name.c_str()));
    } else {
        found = env->FindClass(std::string(path).c_str());
    }
    // A class that isn't found is not remembered, so the next call searches again.
    if (threw(env) || !found) return nullptr;
    return classes_[std::string(path)] = static_cast<jclass>(env->NewGlobalRef(found));
}

std::optional<std::string> JavaHost::call(std::string_view classPath, std::string_view method,
                                          std::string_view descriptor, const std::vector<HostArgument> &arguments) {
    JNIEnv *env = currentEnv(vm_);
    const Frame frame(env);
    if (!frame) return std::nullopt;
    jclass type = findClass(env, classPath);
    if (!type) return std::nullopt;
    jmethodID id = env->GetStaticMethodID(type, std::string(method).c_str(), std::string(descriptor).c_str());
    if (threw(env)) return std::nullopt;

    std::vector<jvalue> values;
    for (const auto &argument : arguments) values.push_back(fromArgument(env, argument));
    jobject answer = nullptr;
    // Whatever isn't void is called as returning an object and read as a string, so a descriptor
    // must end in )V or )Ljava/lang/String;.
    if (descriptor.ends_with(")V"))
        env->CallStaticVoidMethodA(type, id, values.data());
    else
        answer = env->CallStaticObjectMethodA(type, id, values.data());
    if (threw(env)) {
        logText("[JavaHost]: %s threw", method);
        return std::nullopt;
    }
    // A void method or a Java null gives "" here, which callers can tell from the nothing of a
    // failed call.
    return toText(env, static_cast<jstring>(answer));
}

std::string JavaHost::toText(JNIEnv *env, jstring text) {
    // A frame of its own, since this is also open to callers outside call().
    const Frame frame(env);
    if (!frame || !text) return "";
    jmethodID getBytes = env->GetMethodID(env->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
    auto bytes = static_cast<jbyteArray>(env->CallObjectMethod(text, getBytes, env->NewStringUTF("UTF-8")));
    if (threw(env) || !bytes) return "";
    std::string result(static_cast<std::size_t>(env->GetArrayLength(bytes)), '\0');
    env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()), reinterpret_cast<jbyte *>(result.data()));
    return result;
}
