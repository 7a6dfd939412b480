#pragma once
#include <functional>

#include "Engine/Component.h"

namespace Orvane2 {

// What a service that hosts game servers offers to the process of one. An operation that fails says why; an empty text
// is success.
struct HostedServerSdk {
    struct ProcessParameters {
        std::function<void()> OnStartGameSession, OnUpdateGameSession, OnProcessTerminate;
        std::function<bool()> OnHealthCheck;
        uint16_t Port = 0;
        std::vector<std::string> LogPaths;
    };
    virtual ~HostedServerSdk() = default;
    virtual std::string InitSDK() = 0;
    virtual std::string ProcessReady(ProcessParameters parameters) = 0;
    virtual void ActivateGameSession() = 0;
    virtual void ProcessEnding() = 0;
    virtual void Destroy() = 0;
};

// Stands in for a service: it logs what it hears, and fails as it is told.
struct HostedServerStandIn : HostedServerSdk {
    std::string InitFailure, ReadyFailure;
    ProcessParameters Process;  // that is ready

    std::string InitSDK() override;
    std::string ProcessReady(ProcessParameters parameters) override;
    void ActivateGameSession() override;
    void ProcessEnding() override;
    void Destroy() override;
};

// How a dedicated server begins under such a service.
class HostedServerExampleBehavior : public Engine::Component {
public:
    std::shared_ptr<HostedServerSdk> Sdk = std::make_shared<HostedServerStandIn>();

    void OnStart() override;
    void OnDestroy() override { Sdk->Destroy(); }
    COMPONENT
};

}  // namespace Orvane2
