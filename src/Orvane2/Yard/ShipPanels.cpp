#include "Orvane2/Yard/ShipPanels.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/ShipActions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Shops/ShopPanels.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Helpers/RequirementsHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::HullBLL, SharedModel::ParseObject, SharedModel::ShipDesign, SharedModel::ShipSkinDesign,
    SharedModel::Translate;
using TenvoEngine::AlertController;
using Hulls = std::vector<const ShipDesign*>;

DESCRIBE_COMPONENT(ShipOverlayMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(targetCamera, sheet)
END

DESCRIBE_COMPONENT(HullStat, Engine::Component)
    MEMBERS(value, difference)
END

DESCRIBE_COMPONENT(ShipYardInfoPanel, TenvoEngine::BottomExpandablePanelUI)
    MEMBERS(minimumExpandHeight, maximumExpandHeightPercent)
END

DESCRIBE_COMPONENT(ShipYardMenuPanel, ShipOverlayMenuPanel)
    MEMBERS(entityTemplate, previous, next, title, level, description, upgradeTime, reason, hp, mineral, gas,
            type1Cells, type2Cells, requirements, requirementTitle, timeContainer, owned, buyButton, cost)
    ACTION(ShowOther)
    ACTION(InteriorClicked)
    ACTION(UpgradeClicked)
END

DESCRIBE_COMPONENT(PaintShopSkinCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(profileImage, title, cost, worn, frame)
END

DESCRIBE_COMPONENT(PaintShopSkinScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(PaintShopMenuPanel, ShipOverlayMenuPanel)
    MEMBERS(skins, saveButton)
    ACTION(OnSaveClick)
END

// ---- The ship in the middle ----

static constexpr float OutsideZoom = CameraControllerRig::FarthestPan + 0.01f;  // as near as the closed hull can be

// Each ship is closed and straight at first, however the one before was seen.
void ShipOverlayMenuPanel::LookAt(ShipBaseEntity& ship) {
    if (!_camera) _camera = &targetCamera->Instantiate<CameraControllerTarget>();
    GameScreen::Current()->EnableGalaxyHideElements(false, Object());
    _camera->ExcludeOptimiseHandler = false;
    _camera->AllowZoomAction(false);
    _camera->SetZoom(OutsideZoom);
    _camera->SetCameraRotation({0, 0});
    _camera->LockShipTarget(ship);
}

// The ship has all the room above the sheet.
void ShipOverlayMenuPanel::Update() {
    MenuPanelFullScreen::Update();
    if (_camera) _camera->displayEdges.y = sheet->Object().Rectangle().Height;
}

void ShipOverlayMenuPanel::OnDestroy() {
    if (_camera) _camera->Object().Destroy();
}

// ---- Which hulls there are ----

static int MostLevels() { return SharedModel::Services().Client->CurrentSettings()->MaximumShipLevel; }

// First where the present hull leads, then what else the player can take, then what they cannot take yet.
static Hulls HullsOnOffer() {
    constexpr int NotForSale = 63;  // a research that nobody can do
    const ShipDesign& own = *PlayersShip().ShipDesign();
    Hulls direct, ready, later;
    for (const ShipDesign* const hull : {ShipDesign::GetUpgradeShipDesignFromShipDesignId(own.Id),
                                         ShipDesign::GetUnlockFromShipDesignFromShipDesignId(own.Id)})
        if (hull && hull->ShipLevel <= MostLevels() && std::ranges::find(direct, hull) == direct.end())
            direct.push_back(hull);
    // What leads to the next level is there also where another hull is needed first.
    const auto isNext = [&own](const ShipDesign& hull) {
        return hull.ShipLevel == own.ShipLevel + 1 &&
               (hull.UnlockFromShipDesignId == own.Id || hull.RequiredShipDesignId == own.Id);
    };
    for (const ShipDesign* const hull : ShipDesign::AllDesignsList()) {
        if (hull->Id == own.Id || std::ranges::find(direct, hull) != direct.end() || hull->ShipLevel < own.ShipLevel ||
            hull->ShipLevel > MostLevels() || !HullBLL::IsOfItsKind(PlayersShip(), *hull))
            continue;
        const bool isLinked =
            hull->ShipLevel == own.ShipLevel ? HullBLL::IsLinked(Player(), PlayersShip(), *hull) : isNext(*hull);
        if (!Player().HasUnlockedShipDesign(hull->Id) && (hull->RequiredResearchDesignId == NotForSale || !isLinked))
            continue;
        if (HullBLL::HasResearchFor(PlayersShip(), *hull)) ready.push_back(hull);
        else if (hull->VisibilityFlags != SharedModel::VisibilityFlags::HideWhenNotSatisfied) later.push_back(hull);
    }
    const auto origin = [](const ShipDesign* hull) { return hull->UnlockFromShipDesignId.value_or(0); };
    std::ranges::stable_sort(ready, std::greater(), origin);
    std::ranges::stable_sort(later, {}, origin);
    std::ranges::copy(ready, std::back_inserter(direct));
    std::ranges::copy(later, std::back_inserter(direct));
    return direct;
}

static bool IsOwned(const ShipDesign& hull) {
    return hull.Id == PlayersShip().ShipDesignId || Player().HasUnlockedShipDesign(hull.Id);
}

// What stands between the player and a hull, apart from its list of requirements. Empty when nothing does.
static std::string ReasonAgainst(const ShipDesign& hull) {
    constexpr const char* Needed = "{0} required to unlock this ship.";
    const auto needs = [&](const std::string& name) {
        return Core::FormatText(Translate(Needed), fmt::format("<color=yellow>{}</color>", name));
    };
    if (PlayersShip().UpgradeShipDesignId.value_or(0)) return Translate("Ship is currently under construction.");
    if (IsOwned(hull)) return "";
    if (!HullBLL::HasResearchFor(PlayersShip(), hull)) {
        const auto* const research = SharedModel::ResearchDesign::FindById(hull.RequiredResearchDesignId);
        return needs(Core::FormatText(Translate("{0} Research"), SharedModel::OrBlank(research).ResearchName));
    }
    if (HullBLL::IsLinked(Player(), PlayersShip(), hull)) return "";
    if (const ShipDesign* const before = hull.RequiredShipDesign()) return needs(before->ShipDesignName.Value());
    return Translate("Special requirements not met to unlock this ship.");
}

// ---- The ship yard ----

static std::string Good(const std::string& number) {
    constexpr int Preset = 13;
    return ColorHelper::ColorUiString(number, Preset);
}
static std::string Bad(const std::string& number) { return "<color=red>" + number + "</color>"; }

void HullStat::Show(int now, int then) {
    value->SetText(std::to_string(then));
    difference->Object().SetActive(then != now);
    difference->SetText(then > now ? Good("+" + std::to_string(then - now)) : Bad("-" + std::to_string(now - then)));
}

Engine::Room ShipYardInfoPanel::RoomFor(Engine::Axis axis) const {
    if (axis == Engine::Axis::X) return {};
    const float most = maximumExpandHeightPercent * Engine::Canvas::Of(Object())->Object().Rectangle().Height;
    const float open = std::min(RoomOf(*Object().Get<Engine::ScrollView>()->Content, axis).Preferred, most);
    return {0, std::lerp(minimumExpandHeight, open, _openPart), 0};
}

void ShipYardInfoPanel::UpdateExtraUI() {
    constexpr double Time = 0.22;
    auto& list = *Object().Get<Engine::ScrollView>();
    list.SetEnabled(IsOpening());
    if (!IsOpening()) list.SetNormalizedPosition({0, 1});
    const auto expand = [this](float part) {
        _openPart = part;
        Object().AskForLayout();
    };
    _expanding.Stop();
    _expanding = Engine::Tween::Value(_openPart, IsOpening(), Time, expand, &Object());
}

void ShipYardMenuPanel::OnStart() {
    ShowOffers();
    _shipChanges.AddTracker(DataController::Instance()->Ship(), [this] { ShowOffers(); });
}

// Whichever the player looks at stays as long as it is offered.
void ShipYardMenuPanel::ShowOffers() {
    const ShipDesign* const before = _shopShips.empty() ? nullptr : &Shown();
    _shopShips = HullsOnOffer();
    if (_shopShips.empty()) _shopShips.push_back(PlayersShip().ShipDesign());
    const auto same = std::ranges::find(_shopShips, before);
    _currentShopShip = same == _shopShips.end() ? 0 : static_cast<int>(same - _shopShips.begin());
    if (before == &Shown()) ShowInfo();
    else ShowShip();
}

void ShipYardMenuPanel::OnDestroy() {
    ShipOverlayMenuPanel::OnDestroy();
    _shipChanges.Cleanup();
    if (_ship) _ship->Object().Destroy();
}

const ShipDesign& ShipYardMenuPanel::Shown() const { return *_shopShips[static_cast<size_t>(_currentShopShip)]; }

void ShipYardMenuPanel::ShowOther(int step) {
    _currentShopShip = std::clamp(_currentShopShip + step, 0, static_cast<int>(_shopShips.size()) - 1);
    ShowShip();
}

// It wears what the player's ship wears, or else its own paint, and floats far below it.
void ShipYardMenuPanel::ShowShip() {
    constexpr float Below = 5000;
    const auto ship = std::make_shared<SharedModel::Ship>();
    ship->ShipDesignId = Shown().Id;
    const Engine::Handle<ShipBaseEntity> before = _ship;
    _ship = &entityTemplate->Instantiate<ShipBaseEntity>();
    _ship->Object().SetPosition({0, -Below, 0});
    _ship->InitializeWithShipData(ship);
    if (const ShipSkinDesign* const worn = SkinOf(PlayersShip())) _ship->UpdateShipSkin(worn);
    _ship->ShipEffectsController()->EngineThrushEnable(false);
    LookAt(*_ship);
    if (before) before->Object().Destroy();
    ShowInfo();
}

void ShipYardMenuPanel::ShowInfo() {
    previous->SetActive(_currentShopShip > 0);
    next->SetActive(_currentShopShip + 1 < static_cast<int>(_shopShips.size()));
    const ShipDesign &hull = Shown(), &own = *PlayersShip().ShipDesign();
    title->SetText(hull.ShipDesignName);
    level->SetText(LevelText(hull.ShipLevel));
    description->SetText(Translate(hull.ShipDescription.Value()));
    hp->Show(own.Hp, hull.Hp);
    mineral->Show(own.MineralCapacity, hull.MineralCapacity);
    gas->Show(own.GasCapacity, hull.GasCapacity);
    type1Cells->Show(own.TotalType1Grids(), hull.TotalType1Grids());
    type2Cells->Object().SetActive(own.TotalType2Grids() + hull.TotalType2Grids() > 0);
    type2Cells->Show(own.TotalType2Grids(), hull.TotalType2Grids());

    const std::string against = ReasonAgainst(hull);
    reason->Object().Parent()->SetActive(!against.empty());
    reason->SetText(against);
    _ship->model->SetColor(against.empty() ? Engine::Color{} : Engine::Color{0.5f, 0.5f, 0.5f});
    const bool isOwned = IsOwned(hull);
    owned->SetActive(isOwned);
    buyButton->Object().SetActive(!isOwned);
    buyButton->SetInteractable(against.empty() && !_isOrdering);
    timeContainer->SetActive(!isOwned);
    upgradeTime->SetText(SharedModel::SharedManager::ConvertTimeToString(
        HullBLL::UpgradeTime(Player(), PlayersShip(), hull), SharedModel::TimeFormat::Suffix, true));
    cost->UpdateUI(HullBLL::Cost(Player(), PlayersShip(), hull), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    ShowRequirements(hull.RequirementSets());
}

// With "(1/2)" above them: how many are met.
void ShipYardMenuPanel::ShowRequirements(const std::vector<SharedModel::OVRequirementSet>& sets) {
    const int met = requirements->InitializeRequirementsDisplay(sets), all = static_cast<int>(sets.size());
    requirements->Object().SetActive(all);
    requirementTitle->Object().SetActive(all);
    const std::string count = std::to_string(met);
    requirementTitle->SetText(fmt::format("({}/{})", met == all ? Good(count) : Bad(count), all));
}

// An open hull stays open from however far away, until it is closed again.
void ShipYardMenuPanel::InteriorClicked() {
    const bool opens = !_camera->ExcludeOptimiseHandler;
    _camera->ExcludeOptimiseHandler = opens;
    _camera->EnterPanMode(opens);
    _camera->AllowZoomAction(opens);
    if (!opens) _camera->SetZoom(OutsideZoom);
}

Routine ShipYardMenuPanel::UpgradeClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    const ShipDesign& hull = Shown();
    if (!SharedModel::ExpressionHelper::EvaluateExpression(Player(), hull.RequirementString.Value())) {
        AlertController::ShowBasicAlert(
            "Requirements Not Met",
            SharedModel::RequirementsHelper::GetUnsatisfiedRequirementsString(hull.RequirementSets()));
        co_return;
    }
    const SharedModel::PurchaseResult purchase =
        co_await Deeds::PrePurchase(HullBLL::Cost(Player(), PlayersShip(), hull), true);
    if (!purchase.IsSuccess) co_return;
    _isOrdering = true;  // once is enough
    ShowInfo();
    if (co_await Deeds::PurchaseShip(purchase.FinalCost, purchase.UseConversion, hull)) {
        Others().Guide->PlayerActionIn(SharedModel::TutorialGuideActionType::SelectShipUpgrade);
        co_return TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    }
    _isOrdering = false;
    ShowInfo();
}

// ---- The paint shop ----

static bool IsWorn(const ShipSkinDesign& skin) {
    return PlayersShip().ActiveLayout()->CurrentShipSkinDesignId == skin.Id;
}
static bool IsOwned(const ShipSkinDesign& skin) {
    const std::vector<int> own = Player().UnlockedShipSkinDesignIdsList();
    return std::ranges::find(own, skin.Id) != own.end();
}
static std::string NameOf(const ShipSkinDesign& skin) {
    return skin.Name.IsNullOrEmpty() ? Core::FormatText(Translate("Skin {0}"), skin.Id) : Translate(skin.Name);
}

void PaintShopSkinCellController::UpdateUi(const ShipSkinDesign* const& skin, int) {
    title->SetText(NameOf(*skin));
    TenvoEngine::ShowAssetPicture(*profileImage, SharedModel::Asset::FindById(skin->IconAssetId));
    worn->SetActive(IsWorn(*skin));
    cost->Object().SetActive(!IsWorn(*skin) && !IsOwned(*skin));
    cost->UpdateUI(ParseObject().AddKorrin(skin->Price), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
}

void PaintShopSkinScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    Object().GetInParents<PaintShopMenuPanel>()->Choose(*dynamic_cast<PaintShopSkinCellController&>(cell).Data());
}

void PaintShopMenuPanel::OnStart() {
    GameScreen::Part<CameraControllerMain>()->EnterRotateMode();  // afterwards, too, one sees the new paint
    LookAt(*ShipMainEntity::OnStage());
    saveButton->SetInteractable(false);
    OfferSkins();
}

// The ship is seen first. What the player has comes first, and before the like of it what the ship wears. What is
// bought stays where it stood.
Routine PaintShopMenuPanel::OfferSkins() {
    co_await Engine::Wait(0.25);
    std::vector<const ShipSkinDesign*> list;
    for (const ShipSkinDesign* const skin : ShipSkinDesign::AllDesignsList())
        if (SharedModel::ExpressionHelper::EvaluateExpression(Player(), skin->RequirementString.Value()))
            list.push_back(skin);
    std::ranges::stable_sort(list, {},
                             [](const ShipSkinDesign* skin) { return std::pair(!IsOwned(*skin), !IsWorn(*skin)); });
    skins->UpdateData(std::move(list));
}

static void TryOn(const ShipSkinDesign& skin) { ShipMainEntity::OnStage()->UpdateShipSkin(&skin, true); }

Routine PaintShopMenuPanel::Choose(const ShipSkinDesign& skin) {
    _selected = &skin;
    saveButton->SetInteractable(!IsWorn(skin));
    if (IsWorn(skin) || IsOwned(skin)) co_return TryOn(skin);
    const ParseObject price = ParseObject().AddKorrin(skin.Price);
    const std::string question = Core::FormatText(Translate("Do you want to buy the skin with {0}"), price.ToString());
    if (!co_await AskAbout(price, "You need:", "Buy Skin", question, "Buy")) co_return;
    const SharedModel::PurchaseResult purchase = co_await Deeds::PrePurchase(price, true);
    if (!purchase.IsSuccess) co_return;
    bool& canBuy = skins->Object().Get<Engine::CanvasGroup>()->IsInteractable;
    canBuy = false;  // one at a time
    const bool isBought = (co_await BuyShipSkin(skin.Id, Deeds::Reserve(purchase))).IsSuccess;
    canBuy = true;
    if (isBought) TryOn(skin);
    skins->SafeReloadData();
}

Routine PaintShopMenuPanel::OnSaveClick() {
    saveButton->SetInteractable(false);
    if ((co_await UpdateShipSkin(_selected->Id)).IsSuccess) CloseMenu();
}

// What was only tried on comes off.
void PaintShopMenuPanel::CloseMenu() {
    ShipBaseEntity* const ship = ShipMainEntity::OnStage();
    if (ship && ship->ShownSkin() != SkinOf(PlayersShip())) ship->ShowOwnSkin();
    ShipOverlayMenuPanel::CloseMenu();
}

}  // namespace Orvane2
