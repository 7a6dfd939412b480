#include "Orvane2/Tools/HostedServer.h"

#include "Core/Log.h"
#include "SharedModel/Helpers/CommandLineHelper.h"

namespace Orvane2 {

static void Tell(const std::string& line) { Core::Log(Core::LogLevel::Info, line); }

std::string HostedServerStandIn::InitSDK() {
    Tell("Hosted server: InitSDK");
    return InitFailure;
}

std::string HostedServerStandIn::ProcessReady(ProcessParameters parameters) {
    Tell("Hosted server: ProcessReady on port " + std::to_string(parameters.Port));
    if (ReadyFailure.empty()) Process = std::move(parameters);
    return ReadyFailure;
}

void HostedServerStandIn::ActivateGameSession() { Tell("Hosted server: ActivateGameSession"); }
void HostedServerStandIn::ProcessEnding() { Tell("Hosted server: ProcessEnding"); }
void HostedServerStandIn::Destroy() { Tell("Hosted server: Destroy"); }

DESCRIBE_COMPONENT(HostedServerExampleBehavior, Engine::Component)
END

void HostedServerExampleBehavior::OnStart() {
    const uint16_t port = SharedModel::CommandLineHelper::GetPortFromCommandLineArguments();
    if (const std::string failure = Sdk->InitSDK(); !failure.empty()) return Tell("InitSDK failure : " + failure);
    const std::string failure =
        Sdk->ProcessReady({.OnStartGameSession = [sdk = Sdk.get()] { sdk->ActivateGameSession(); },
                           .OnUpdateGameSession = [] {},
                           .OnProcessTerminate = [sdk = Sdk.get()] { sdk->ProcessEnding(); },
                           .OnHealthCheck = [] { return true; },
                           .Port = port,
                           .LogPaths = {"/local/game/logs/myserver.log"}});
    Tell(failure.empty() ? "ProcessReady success." : "ProcessReady failure : " + failure);
}

}  // namespace Orvane2
