#include "LocalServer/ServerCommand.h"

#include <fmt/format.h>
#include <signal.h>

#include "Core/Files.h"
#include "Core/Numbers.h"
#include "Engine/Storage/Storage.h"
#include "LocalServer/Server.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

static int PortFrom(const std::string& text) {
    const std::optional<int> port = Core::TryParseInt(text);
    if (!port || *port < 0 || *port > UINT16_MAX) throw Core::ArgumentError(text + " is no port.");
    return *port;
}

static Server::Options Parse(std::span<const std::string> arguments, const std::filesystem::path& stoodIn) {
    Server::Options options{.Port = 5000};
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (name == "--examples") {
            options.HasExamples = true;
            continue;
        }
        if (++i == arguments.size()) throw Core::ArgumentError(name + " needs a value.");
        const std::string& value = arguments[i];
        if (name == "--port") options.Port = PortFrom(value);
        else if (name == "--data") options.DataFolder = value;
        else if (name == "--assets") options.Assets = stoodIn / value;
        else throw Core::ArgumentError("Unknown argument " + name);
    }
    if (options.DataFolder.empty())
        throw Core::ArgumentError("Usage: orvane2 server --data FOLDER [--port N] [--assets FOLDER] [--examples]");
    options.DataFolder = stoodIn / options.DataFolder;
    return options;
}

// Private talks and addresses lie there.
static void LockFolder(const std::string& folder) {
    if (std::filesystem::create_directories(folder) || std::filesystem::is_empty(folder) ||
        std::filesystem::exists(folder + "/realm.db"))
        std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
}

// A world that was lost is not begun anew over its copies.
static void RequireWorld(const std::string& folder) {
    const std::filesystem::path world = folder + "/realm.db", copies = folder + "/copies";
    if (std::filesystem::exists(world) && std::filesystem::file_size(world) == 0 && std::filesystem::exists(copies))
        throw Engine::BrokenStorage(world.string() + " is empty");
}

int RunServer(std::span<const std::string> arguments, const std::filesystem::path& stoodIn) {
    const Server::Options options = Parse(arguments, stoodIn);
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
    LockFolder(options.DataFolder);
    std::optional<Server> server;
    try {
        RequireWorld(options.DataFolder);
        server.emplace(options);
    } catch (const Engine::BrokenStorage& error) {
        throw std::runtime_error(WayBack(error, options.DataFolder));
    }
    fmt::print("http://127.0.0.1:{}\n", server->Port());
    if (const Core::TimeSpan lead = server->Lead(); lead > Core::TimeSpan::FromMinutes(1))
        fmt::print("This machine's clock was put back. In this world it is {} d {} h {} min later than here.\n",
                   lead.Days(), lead.Hours(), lead.Minutes());
    std::fflush(stdout);
    int signal;
    sigwait(&endings, &signal);
    return 0;
}

}  // namespace LocalServer
