#include "Orvane2/Social/MainPlayerManager.h"

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MainPlayerManager, TenvoEngine::SingletonBase)
END

void MainPlayerManager::SingletonAwake() { TenvoEngine::GameSceneControllerExtension::RegisterPlayerManager(this); }

void MainPlayerManager::OnStart() { _currentUser = std::make_shared<SharedModel::ORVSharedUser>(Player()); }

}  // namespace Orvane2
