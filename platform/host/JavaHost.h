#pragma once

#include "platform/host/Host.h"

#include <map>

struct JavaVM_;
struct JNIEnv_;
class _jclass;
class _jobject;
class _jstring;

// The host behind the Java VM that loaded us. Exceptions that its methods throw are cleared.
class JavaHost : public Host {
public:
    // Made on the thread that loads the library: only there the VM can be asked for the app's classes.
    // `anyClass` is one of them, by path.
    JavaHost(JavaVM_ *vm, const char *anyClass);
    ~JavaHost() override;
    std::optional<std::string> call(std::string_view classPath, std::string_view method, std::string_view descriptor,
                                    const std::vector<HostArgument> &arguments) override;

    static std::string toText(JNIEnv_ *env, _jstring *text);

private:
    _jclass *findClass(JNIEnv_ *env, std::string_view path);
    JavaVM_ *vm_;
    _jobject *loader_ = nullptr;
    std::map<std::string, _jclass *, std::less<>> classes_;
};
