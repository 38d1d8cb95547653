#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The seam to whoever started us: a static method by class path, name and type descriptor.
using HostArgument = std::variant<std::string, double, int>;

class Host {
public:
    virtual ~Host() = default;
    // The answer as text; the empty text when there is none, or no such class or method.
    virtual std::string call(std::string_view classPath, std::string_view method, std::string_view descriptor,
                             const std::vector<HostArgument> &arguments) = 0;

    static Host &current();
    static void use(std::unique_ptr<Host> host); // the stand-in until set
};

// The desktop stand-in and the tests' host: remembers the calls, answers from a table, and hands
// purchases and videos on to a callback, later and from another thread.
class StandInHost : public Host {
public:
    struct Call {
        std::string classPath, method, descriptor;
        std::vector<HostArgument> arguments;
    };
    StandInHost();
    ~StandInHost() override;
    std::string call(std::string_view classPath, std::string_view method, std::string_view descriptor,
                     const std::vector<HostArgument> &arguments) override;
    void answer(std::string method, std::string text); // "getCpuTime" tells the seconds since start by itself
    std::vector<Call> takeCalls();
    // From now on there is a network, every purchase is paid, every video is seen to its end, and "exit"
    // ends the main loop.
    void oblige();
    // Asked after each call; a non-empty action is sent back to the game a moment later.
    struct Reply {
        std::string action, parameter;
    };
    void setReplies(std::function<Reply(const Call &)> replies);
    // How a reply reaches the game: the library's own entry point for host callbacks.
    void setCallback(std::function<void(const std::string &action, const std::string &parameter)> callback);

private:
    struct State;
    std::unique_ptr<State> state_;
};
