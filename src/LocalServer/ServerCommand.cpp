#include "LocalServer/ServerCommand.h"

#include <fmt/format.h>
#include <signal.h>

#include "Core/Files.h"
#include "Core/Numbers.h"
#include "LocalServer/Server.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

static Server::Options Parse(std::span<const std::string> arguments) {
    Server::Options options{.Port = 5000};
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (name == "--examples") {
            options.HasExamples = true;
            continue;
        }
        if (++i == arguments.size()) throw Core::ArgumentError(name + " needs a value.");
        const std::string& value = arguments[i];
        if (name == "--port") options.Port = Core::ParseInt(value);
        else if (name == "--data") options.DataFolder = value;
        else if (name == "--assets") options.Assets = value;
        else throw Core::ArgumentError("Unknown argument " + name);
    }
    if (options.DataFolder.empty())
        throw Core::ArgumentError("Usage: orvane2 server --data FOLDER [--port N] [--assets FOLDER] [--examples]");
    return options;
}

int RunServer(std::span<const std::string> arguments) {
    const Server::Options options = Parse(arguments);
    // Blocked in every thread, so that only the wait below hears of them.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGTERM);
    sigaddset(&endings, SIGINT);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    signal(SIGPIPE, SIG_IGN);  // nobody has to read what it prints

    Services().Client =
        std::make_shared<Speaker>(Core::FromJson<Setting>(Core::ReadFile(options.Assets + "/settings.json")));
    Services().Treasury = std::make_shared<Till>();
    const Server server(options);
    fmt::print("http://127.0.0.1:{}\n", server.Port());
    std::fflush(stdout);
    int signal;
    sigwait(&endings, &signal);
    return 0;
}

}  // namespace LocalServer
