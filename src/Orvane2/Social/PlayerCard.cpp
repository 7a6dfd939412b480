#include "Orvane2/Social/PlayerCard.h"

#include <algorithm>

#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/PlayerDealings.h"
#include "Orvane2/Social/PlayerProfile.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(PlayerInfoPopupMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(panelContainer, userProfileController, dealings)
    ACTION(OnViewProfilePress)
END

void OpenPlayerCard(const Profile& player, const Engine::Object& beside) {
    if (UserIdOf(*player) == Player().Id) return OpenPlayerProfile(Player().Id);
    GameScreen::Current()->OpenMenuPanel<PlayerInfoPopupMenuPanel>(
        [&](PlayerInfoPopupMenuPanel& card) { card.InitPanel(beside, player); });
}

// A row of a league or of another month tells how they stood there, and not among all today.
static Profile WithoutStanding(const Profile& user) {
    const auto* const row = dynamic_cast<const SharedModel::LeaderboardUserData*>(user.get());
    if (!row) return user;
    const auto person = std::make_shared<SharedModel::ORVSharedUser>();
    static_cast<SharedModel::ORVSharedUserBase&>(*person) = *row;
    return person;
}

void PlayerInfoPopupMenuPanel::InitPanel(const Engine::Object& beside, const Profile& user) {
    _beside = &beside;
    _currentUser = WithoutStanding(user);
}

void PlayerInfoPopupMenuPanel::OnStart() {
    userProfileController->UpdateUI(_currentUser);
    dealings->Init(_currentUser);
    if (_currentUser->GetRank() < 1) ShowRank();
}

// Whoever was met in a talk, among friends or in a ranking comes without it.
Engine::Routine PlayerInfoPopupMenuPanel::ShowRank() {
    const auto answer = co_await GetUser(UserIdOf(*_currentUser), false);
    if (answer.IsSuccess) userProfileController->UpdateUI(answer.Response->User);
}

// On the right of what was touched where there is room, else on its left.
void PlayerInfoPopupMenuPanel::LateUpdate() {
    constexpr float gap = 16;
    const Engine::Canvas* const canvas = Engine::Canvas::Of(Object());
    if (!canvas || !_beside) return;
    const Engine::Rectangle safe = Engine::Canvas::SafeArea(), touched = Engine::ScreenBounds(*_beside);
    const Engine::Vector2 half = panelContainer->Rectangle().Size() * canvas->ScaleFactor() / 2.0f;
    const float space = gap * canvas->ScaleFactor();
    const float right = touched.Max().x + space + half.x, left = touched.X - space - half.x;
    const float x = right + half.x + space <= safe.Max().x ? right : left;
    const Engine::Vector2 least = safe.Min() + half + space, most = safe.Max() - half - space;
    TenvoEngine::MoveTo(*panelContainer, {std::clamp(x, least.x, std::max(least.x, most.x)),
                                          std::clamp(touched.Center().y, least.y, std::max(least.y, most.y)), 0});
}

// Whoever comes back from there finds the card again.
Engine::Routine PlayerInfoPopupMenuPanel::OnViewProfilePress() {
    auto& buttons = *dealings->Object().Get<Engine::CanvasGroup>();
    buttons.IsInteractable = false;
    co_await OpenInspectPanelWithUserId(UserIdOf(*_currentUser));
    buttons.IsInteractable = true;
}

}  // namespace Orvane2
