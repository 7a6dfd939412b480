#include "Orvane2/Galaxy/GmPanels.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Api/LeaderboardOperations.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLinks.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Helpers/TripHelper.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/LadderMenuPanel.h"
#include "Orvane2/Social/SocialMenuPanel.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Ship/TripPlan.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::DateTimeHelper, SharedModel::Translate;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GalaxyEntrance, Engine::Component)
    ACTION(GalaxyClicked)
END

DESCRIBE_COMPONENT(GmChatEntrance, Engine::Component)
    ACTION(OnChatClicked)
END

DESCRIBE_COMPONENT(GmSpyglass, TenvoEngine::TenvoBehaviour)
    MEMBERS(views)
    ACTION(ShipClicked)
    ACTION(PlanetClicked)
    ACTION(SystemClicked)
    ACTION(GalaxyClicked)
END

DESCRIBE_COMPONENT(GmGalaxyUI, Engine::Component)
    MEMBERS(lamps)
    ACTION(OnSystemClicked)
    ACTION(OnShipClicked)
END

DESCRIBE_COMPONENT(GmStarSystemUI, TenvoEngine::TenvoBehaviour)
    MEMBERS(starTitle, starDesc)
    ACTION(OnBackClicked)
END

DESCRIBE_COMPONENT(GmLeagueUserInfoUi, TenvoEngine::TenvoBehaviour)
    MEMBERS(leagueStateController, leagueNameText, leagueSubtitlesText, leagueRankText, timeStampView, matchCostUi)
    ACTION(OnLeagueClicked)
END

DESCRIBE_COMPONENT(GmUiHeaderCell, Engine::Component)
    MEMBERS(subHeaderTitle, headerTitle, bar)
END

DESCRIBE_COMPONENT(GmPlanetUI, TenvoEngine::TenvoBehaviour)
    MEMBERS(btnTravelState, planetNameTxt, planetDesc, travelCost, travelTime, remainingTime, refusal, progressBar,
            faction, factionIcon, people, nobody, gas, mineral)
    ACTION(OnTravelClicked)
    ACTION(OnStarClicked)
END

// ---- From view to view ----

void GalaxyEntrance::GalaxyClicked() {
    Others().Guide->PlayerActionIn(TutorialGuideActionType::GoToSystemView);
    GmController::Instance()->GalaxyClicked();
}

void GmChatEntrance::OnChatClicked() {
    GameScreen::Current()->OpenMenuPanel<SocialMenuPanel>([](SocialMenuPanel& panel) { panel.OpenChat(true); });
}

void GmSpyglass::ShipClicked() {
    Others().Guide->PlayerActionIn(TutorialGuideActionType::ReturnToShipView);
    GmController::Instance()->OnButtonShipClicked();
}
void GmSpyglass::PlanetClicked() { GmController::Instance()->WarpToShipsPlanet(); }
void GmSpyglass::SystemClicked() {
    GmController& map = *GmController::Instance();
    if (map.curGmViewState == GalaxyViewState::Planet) map.WarpFromPlanetToStarSystemView();
    else map.WarpToCurrentUserStarSystemView();
}
void GmSpyglass::GalaxyClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    GmController::Instance()->WarpToGalaxyView();
}

std::span<const NotificationType> GmSpyglass::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::GalaxyPreStateChange};
    return types;
}

void GmSpyglass::OnNotificationReceived(NotificationType, const std::any& payload) {
    const auto view = std::any_cast<GalaxyViewState>(payload);
    views->UpdateUIState(view == GalaxyViewState::Ship ? 3 : static_cast<int>(view), true);
}

// ---- The whole galaxy ----

void GmGalaxyUI::OnSystemClicked() { GmController::Instance()->WarpToCurrentUserStarSystemView(); }
void GmGalaxyUI::OnShipClicked() { GmController::Instance()->WarpToShipView(); }

Engine::Routine GmGalaxyUI::CountLamps() {
    for (;; co_await Engine::Wait(1)) {
        const auto& stars = GmController::Instance()->gmUiController->StarNodes();
        const auto lit = std::ranges::count_if(stars, [](const auto& node) { return node->IsLit(); });
        lamps->SetText(Core::FormatText(Translate("{0} of {1} lamps lit"), lit, std::ssize(stars)));
    }
}

// ---- The league ----

void GmLeagueUserInfoUi::OnWake() { UpdateInfoWithLeagueSeason(nullptr); }

// A small window has no room for it; what ran stands still then.
void GmLeagueUserInfoUi::OnEnable() {
    TenvoBehaviour::OnEnable();
    ShowSeason();
}

// Since the map was open last, others have won, and the season may be the next one.
std::span<const NotificationType> GmLeagueUserInfoUi::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::GalaxyPreStateChange};
    return types;
}

void GmLeagueUserInfoUi::OnNotificationReceived(NotificationType, const std::any& payload) {
    if (std::any_cast<GalaxyViewState>(payload) == GalaxyViewState::Galaxy) ShowSeason();
}

void GmLeagueUserInfoUi::OnLeagueClicked() { GameScreen::Current()->OpenMenuPanel<LadderMenuPanel>(); }

Engine::Routine GmLeagueUserInfoUi::ShowRank() {
    const int season = DataController::Instance()->UserLeague()->LeagueSeasonId;
    const auto answer = co_await GetCurrentUserRankData(SharedModel::LeaderBoardType::LeagueSeason, season);
    if (answer.Response && answer.Response->userData)
        leagueRankText->SetText(std::to_string(answer.Response->userData->Rank));
}

Engine::Routine GmLeagueUserInfoUi::ShowSeason() {
    const auto seasons = co_await DataController::Instance()->FetchActiveLeagueSeasons();
    if (!seasons) co_return;
    const auto league = DataController::Instance()->UserLeague();  // none once its season is over
    const auto found = std::ranges::find(*seasons, league ? league->LeagueSeasonId : 0, &SharedModel::LeagueSeason::Id);
    UpdateInfoWithLeagueSeason(found == seasons->end() ? nullptr : found->get());
    if (league) ShowRank();
}

void GmLeagueUserInfoUi::UpdateInfoWithLeagueSeason(const SharedModel::LeagueSeason* season) {
    leagueStateController->UpdateUIState(season ? ACTIVE : INACTIVE, true);
    if (!season) return;
    const auto [name, subtitle] = season->SeparateDisplayName();
    leagueNameText->SetText(fmt::format("{} - {}", Core::TrimEnd(name), season->Id));
    leagueSubtitlesText->SetText(subtitle);
    matchCostUi->UpdateUI(SharedModel::OrBlank(season->LeagueDesign()).MatchCostObject(),
                          &TenvoEngine::ResourcesCostUIConfig::FreeLabelTextConfig);
    _countdown.Stop();
    _countdown = CountDown(season->EndDate);
}

Engine::Routine GmLeagueUserInfoUi::CountDown(SharedModel::DateTime end) {
    for (;; co_await Engine::Wait(1)) {
        const double left = (end - DateTimeHelper::UtcNow()).TotalSeconds();
        timeStampView->SetText(left > 0
                                   ? Core::FormatText(Translate("{0} left"), DateTimeHelper::ToReadableDateString(left))
                                   : Translate("Ended"));
        if (left <= 0) break;
    }
    constexpr double Handover = 2;  // then the next one has begun
    co_await Engine::Wait(Handover);
    ShowSeason();
}

// ---- A star system ----

void GmStarSystemUI::UpdateStarSystemUi(const SharedModel::StarSystem& starSystem) {
    starTitle->SetText(starSystem.StarSystemTitle);
    starDesc->SetText(starSystem.StarSystemDescription);
    _curStarSystem = &starSystem;
}

std::span<const NotificationType> GmStarSystemUI::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {
        NotificationType::ShipStartTravelling, NotificationType::ShipTravelRequestComplete,
        NotificationType::ShipFinishTravelling, NotificationType::GalaxyPreStateChange,
        NotificationType::GalaxyPostStateChange};
    return types;
}

void GmStarSystemUI::OnNotificationReceived(NotificationType, const std::any&) { ShowWays(); }

GmPlanetConnectionLink& GmStarSystemUI::AddWay() {
    auto& way = Engine::Object::Create("Way", &GmController::Instance()->Object()).Add<GmPlanetConnectionLink>();
    _ways.emplace_back(&way);
    return way;
}

// From when the camera is there until it leaves.
void GmStarSystemUI::ShowWays() {
    for (const auto& way : std::exchange(_ways, {})) way->Object().Destroy();
    const GmController& map = *GmController::Instance();
    GmStarNode* const star = _curStarSystem ? map.GetSystemNodeById(_curStarSystem->Id) : nullptr;
    const bool isThere = map.gmViewModeAction == ViewModeAction::PostState;
    if (map.curGmViewState != GalaxyViewState::StarSystem || !isThere || !star) return;

    GmPlanetNode* const gate = star->GetHypergatePlanetNode();
    const SharedModel::Ship& ship = PlayersShip();
    const std::vector<int>& path = map.CurrentPath();
    const auto here = std::ranges::find(path, _curStarSystem->Id);
    const bool leadsHere = ship.IsTravelling() && here != path.end();
    const int next = leadsHere && here + 1 != path.end() ? here[1] : 0,
              last = leadsHere && here != path.begin() ? here[-1] : 0;
    // Without an organ no ship leaves by a gate.
    const bool canJump = ship.HyperspaceRoom();
    for (const StarSystemLinkNode* const link : map.GalaxyMap().GetSystemLinksBySystemNodeId(_curStarSystem->Id)) {
        const int from = link->FromStarSystemNode(), to = link->ToStarSystemNode();
        const int other = from == _curStarSystem->Id ? to : from;
        GmStarNode* const neighbour = map.GetSystemNodeById(other);
        if (!canJump || !gate || !neighbour || !SharedModel::GalaxyHelper::GetHypergate(other)) continue;
        GmPlanetConnectionLink& way = AddWay();
        way.SetGateLink(*gate, *neighbour);
        way.EnableLinkAnimation(other == next || other == last, other == last);
    }

    const std::optional<GmOrbitWay> own = map.WayAround(*star);
    if (!own) return;
    GmPlanetConnectionLink& way = AddWay();
    way.SetPlanetLink(*own);
    way.EnableLinkAnimation(true);
    way.ShowSailed(own->Sailed);
    _ownWay = &way;
}

void GmStarSystemUI::ShowSailed() {
    const GmController& map = *GmController::Instance();
    GmStarNode* const star = _ownWay ? map.GetSystemNodeById(_curStarSystem->Id) : nullptr;
    if (const auto own = star ? map.WayAround(*star) : std::nullopt) _ownWay->ShowSailed(own->Sailed);
}

void GmStarSystemUI::OnBackClicked() { GmController::Instance()->LeaveStarSystem(); }

// ---- A planet ----

void GmUiHeaderCell::UpdateUi(std::string subTitle, std::string title, float percentBar) {
    subHeaderTitle->SetText(std::move(subTitle));
    headerTitle->SetText(std::move(title));
    bar->SetFillAmount(percentBar);
}

void GmPlanetUI::UpdatePlanetUi(const SharedModel::Planet& planet) {
    _curPlanet = &planet;
    planetNameTxt->SetText(planet.PlanetName);
    planetDesc->SetText(planet.PlanetDescription);
    ShowFacts();
    UpdateTravelState();
}

void GmPlanetUI::ShowFacts() {
    const auto* const inhabitants = SharedModel::FactionDesign::FindById(_curPlanet->InhabitantFactionDesignId);
    people->SetActive(inhabitants);
    nobody->SetActive(!inhabitants);
    if (inhabitants) {
        faction->SetText(inhabitants->Name);
        const SharedModel::Race& race = SharedModel::OrBlank(SharedModel::Race::FindById(_curPlanet->InhabitantRaceId));
        factionIcon->SetColor(ColorHelper::Rgb(race.Red, race.Green, race.Blue));
    }
    const auto show = [&](GmUiHeaderCell& cell, SharedModel::ItemType kind) {
        constexpr double Always = 1u << 31;  // what chances are counted in
        double chance = 0;
        for (const SharedModel::PlanetResourceJson& found : _curPlanet->PlanetResources)
            if (SharedModel::OrBlank(SharedModel::ItemDesign::FindById(found.ItemDesignId)).ItemType == kind)
                chance += found.Chance / Always;
        cell.UpdateUi(Translate(Core::EnumName(kind)), fmt::format("{:.0f}%", chance * 100),
                      static_cast<float>(chance));
        cell.Object().SetActive(!_curPlanet->PlanetResources.empty());
    };
    show(*gas, SharedModel::ItemType::Gas);
    show(*mineral, SharedModel::ItemType::Mineral);
}

void GmPlanetUI::OnStarClicked() { GmController::Instance()->WarpFromPlanetToStarSystemView(); }

void GmPlanetUI::UpdateTravelState() {
    if (!_curPlanet) return;
    enum { CanGo, OnTheWayHere, OnTheWayElsewhere, IsHere };
    const SharedModel::Ship& ship = PlayersShip();
    const bool isTravelling = ship.IsTravelling();
    if (_curPlanet->Id == ship.CurrentPlanetId) {
        const int left = ship.GetRemainingTimeToArrive();
        remainingTime->SetText(fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60));
        progressBar->SetFillAmount(ship.GetRemainTimeToArrivePercent());
        refusal->Object().Parent()->SetActive(false);
        return btnTravelState->UpdateUIState(isTravelling ? OnTheWayHere : IsHere, true);
    }
    const SharedModel::TripPlan trip = PlanTrip(ship, _curPlanet->Id);
    btnTravelState->UpdateUIState(isTravelling ? OnTheWayElsewhere : CanGo, true);

    const bool isOpen = trip.Refusal.IsNullOrEmpty();
    refusal->SetText(WhyNotTravel(*_curPlanet, trip));
    refusal->Object().Parent()->SetActive(!isOpen);
    travelCost->SetText(fmt::format("x{}", trip.Jumps));
    const bool isWayKnown = isOpen || trip.Seconds > 0;
    travelCost->Object().Parent()->SetActive(isWayKnown);
    travelTime->SetText(DateTimeHelper::ToReadableDateString(trip.Seconds));
    travelTime->Object().Parent()->SetActive(isWayKnown);
}

Engine::Routine GmPlanetUI::OnTravelClicked() {
    if (_curPlanet && _curPlanet->Id == PlayersShip().CurrentPlanetId && PlayersShip().IsTravelling()) {
        TenvoEngine::AlertController::ShowBasicAlert("Cannot travel to current planet",
                                                     "You are currently travelling to this planet");
        co_return;
    }
    if (_curPlanet && co_await GmController::Instance()->TravelToPlanet(_curPlanet->Id, true)) UpdateTravelState();
}

void GmPlanetUI::OnEnable() {
    TenvoBehaviour::OnEnable();
    CountDown();
}

Engine::Routine GmPlanetUI::CountDown() {
    for (;; co_await Engine::Wait(1)) UpdateTravelState();
}

std::span<const NotificationType> GmPlanetUI::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::ShipTravelRequestComplete,
                                                 NotificationType::ShipFinishTravelling};
    return types;
}

void GmPlanetUI::OnNotificationReceived(NotificationType, const std::any&) { UpdateTravelState(); }

}  // namespace Orvane2
