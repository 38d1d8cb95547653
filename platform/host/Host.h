#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The seam to whoever started us: a static method by class path, name and type descriptor.
using HostArgument = std::variant<std::string, double, int>;

class Host {
public:
    virtual ~Host() = default;
    // The answer as text, "" for a method without one. Nothing when there is no such class or method, or it threw.
    virtual std::optional<std::string> call(std::string_view classPath, std::string_view method,
                                            std::string_view descriptor,
                                            const std::vector<HostArgument> &arguments) = 0;

    static Host &current();
    static void use(std::unique_ptr<Host> host); // the stand-in until set
};

// The desktop stand-in and the tests' host: remembers the calls, answers from a table, and plays purchases and videos,
// whose results reach the game later and from another thread.
class StandInHost : public Host {
public:
    struct Call {
        std::string classPath, method, descriptor;
        std::vector<HostArgument> arguments;
    };
    StandInHost();
    ~StandInHost() override;
    std::optional<std::string> call(std::string_view classPath, std::string_view method, std::string_view descriptor,
                                    const std::vector<HostArgument> &arguments) override;
    // "getCpuTime" tells the seconds since start by itself. For "startPurchase", "loadAdvertisement" and
    // "showAdvertisement" the text says how it ends, by a name of `endings`; without one no result comes.
    void answer(std::string method, std::string text);
    static std::vector<std::string> endings(std::string_view method);
    std::vector<Call> takeCalls();
    // From now on there is a network, every purchase is paid, every video is seen to its end, and "exit"
    // ends the main loop.
    void oblige();
    // How a result reaches the game: the library's own entry point for host callbacks.
    void setCallback(std::function<void(const std::string &action, const std::string &parameter)> callback);
    // From now on results come only while time is passed by hand, from this thread.
    void pass(double seconds);

private:
    struct State;
    std::unique_ptr<State> state_;
};
