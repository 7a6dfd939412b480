#pragma once
#include "Orvane2/Social/IPlayerManager.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

// At home.
class MainPlayerManager : public TenvoEngine::SingletonBehaviour<MainPlayerManager>,
                          public TenvoEngine::IPlayerManager {
public:
    std::shared_ptr<SharedModel::ORVSharedUser> CurrentUser() const override { return _currentUser; }

    void SingletonAwake() override;
    void OnStart() override;
    COMPONENT

private:
    std::shared_ptr<SharedModel::ORVSharedUser> _currentUser;
};

}  // namespace Orvane2
