#include <fmt/format.h>

#include <algorithm>

#include "Core/Random.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Deeds/AmmoActions.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomAmmoRefillUiController.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "Orvane2/Ships/Stock.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/RoomCollection.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Theme.h"

// What the rooms of the player make: resources to collect, stores that fill, research, ammunition.
namespace Orvane2 {

using SharedModel::ItemType;
using SharedModel::RoomType;
using TenvoEngine::NotificationType;

static const SharedModel::Setting& Settings() {
    static const SharedModel::Setting standard;
    const auto& current = DataController::Instance()->CurrentSettings();
    return current ? *current : standard;
}

void RoomMainEntity::CheckRoomResources() {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    _resources.Stop();
    _capacity.Stop();
    if (design.ManufactureType == ItemType::Mineral || design.ManufactureType == ItemType::Gas ||
        design.RoomType == RoomType::Supply)
        _resources = GenerateResources();
    if (design.ManufactureType == ItemType::Capacity && !design.CanManufactureAmmo()) _capacity = ManufactureCapacity();
    StartResearchValidation();
    StartAmmoValidation();
}

// ---- Resources ----

Engine::Object* RoomMainEntity::ResourceObject() const {
    return resourceItem->Quantity() > 0 ? &resourceItem->Object() : nullptr;
}

// Then its ore shows also while it is selected, as it is after it was built.
static bool IsGuideWaitingFor(const SharedModel::RoomDesign& design) {
    const SharedModel::TaskGuideBlock* const step = Others().Guide->CurrentTaskGuideBlock();
    return step && step->WaitAction == SharedModel::WaitAction::MineralCollectReady &&
           design.RootRoomDesignId == MiningLaser;
}

Engine::Routine RoomMainEntity::GenerateResources() {
    resourceItem->UpdateResourceModel(SharedModel::OrBlank(RoomDesign()));
    const double first = 1 + 0.2 * Core::Random::Any().NextDouble();  // so that they do not all appear at once
    while (IsFinished()) {
        co_await Engine::Wait(_hasCollectedResourceOnce ? ConfigAsset<GameConfig>().generateResourceInterval : first);
        if (!Selected()) ShowResources();
        else if (IsGuideWaitingFor(Room->Design())) {
            ShowResources();
            if (ResourceObject()) Selection::Pick(nullptr);
        }
    }
}

void RoomMainEntity::ShowResources() {
    const Core::DateTime now = SharedModel::SharedManager::CurrentTime();
    if (!Room->ManufactureStartDate || *Room->ManufactureStartDate > now) return;
    const bool isNew = !ResourceObject();
    resourceItem->SetQuantity(Room->CalculateCollectingResources(Settings(), *shipEntity->ShipModel(), now, -1));
    if (isNew && ResourceObject() && Room->Design().RootRoomDesignId == MiningLaser)
        Others().Guide->AddWaitAction(SharedModel::WaitAction::MineralCollectReady, true);
}

static Engine::Routine TellServer(int roomId, bool isMineral, std::function<void()> undo) {
    const bool isTutorial =
        !DataController::Instance()->HasTaskCompleted(SharedModel::Constant::TUTORIAL_COLLECT_MINERALS_TASKDESIGNID);
    UserResourcesTracker resources(DataController::Instance()->Ship());
    if (!(co_await CollectResources(roomId)).IsSuccess) undo();
    if (isMineral) LogUserResourceChange(isTutorial ? "tutorial_collect_minerals" : "collect_minerals", resources);
}

void RoomMainEntity::CollectResources(bool animate, bool notifyServer) {
    if (!ResourceObject()) return;
    SharedModel::Ship& ship = *shipEntity->ShipModel();
    const Stock before(ship);
    const Core::DateTime now = SharedModel::SharedManager::CurrentTime();
    const auto collected = Room->CollectResource(Settings(), ship, now, true);
    Others().Guide->PlayerActionIn(TutorialGuideActionType::CollectMiningLaserMineral);
    const ItemType type = Room->Design().ManufactureType;
    ShowCollected(type, collected ? collected->Quantity : 0, animate);
    if (collected && collected->Quantity < 1) return resourceItem->ShakeHead();  // it waits until there is room
    Room->ManufactureStartDate = now;
    if (collected) collected->Item->RaiseVersion();
    _hasCollectedResourceOnce = true;
    _resources.Stop();
    _resources = GenerateResources();
    resourceItem->SetQuantity(0);
    if (notifyServer) TellServer(Room->Id, type == ItemType::Mineral, before.Undo());
}

void RoomMainEntity::ShowCollected(ItemType type, int quantity, bool animate) {
    if (type == ItemType::Gas) TenvoEngine::Theme::PlaySound("gas");
    if (type == ItemType::Mineral) TenvoEngine::Theme::PlaySound("mineral");
    Engine::Feedback& text = *collectFeedback->Find(Engine::FeedbackKind::Text);
    text.Color = *Engine::Color::Parse(type == ItemType::Gas ? "Iris" : type == ItemType::Mineral ? "Glass" : "Paper");
    text.Text = quantity > 0 ? "+" + SharedModel::NumberHelper::ToFormattedString(quantity, true)
                             : SharedModel::Translate("Full!");
    collectFeedback->Play();
    const GameScene* const scene = GameScene::Current();
    if (animate && quantity > 0 && scene && scene->mainCamera)
        ParticleManager::CreateUIResourceCollectionEffect(
            ToResourceType(type), ParticleManager::DropsFor(quantity),
            scene->mainCamera->WorldToScreenPoint(resourceItem->Object().WorldPosition()));
}

// ---- Stores that fill ----

Engine::Routine RoomMainEntity::ManufactureCapacity() {
    progressBarUi->Object().SetActive(false);  // while the room is picked, what it shows would be old
    for (; IsFinished(); co_await Engine::Wait(0.5)) {
        if (Selected() || !Room->ManufactureStartDate) continue;
        const SharedModel::RoomDesign& design = Room->Design();
        const double seconds = (SharedModel::SharedManager::CurrentTime() - *Room->ManufactureStartDate).TotalSeconds();
        const double made =
            std::min(design.ManufactureRate * std::max(seconds, 0.0), static_cast<double>(design.Capacity));
        const int held = Room->CapacityUsed + static_cast<int>(made);
        progressBarUi->Object().SetActive(held < design.Capacity);
        progressBarUi->UpdateProgressBar(held, design.Capacity, 0, false);
    }
    progressBarUi->Object().SetActive(false);
}

// ---- Research ----

void RoomMainEntity::StartResearchValidation() {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    if (design.RoomType != RoomType::Research || !IsFinished()) return;
    _research.Stop();
    Others().Sounds->Stop(_sound);
    if (const auto research = SharedModel::ResearchManager::GetFirstResearchingResearch())
        _research = FollowResearch(research);
    else if (SharedModel::ResearchManager::HasAnyAvailableResearch(design.Level))
        roomWarningBannerOverlayUi->UpdateUi(RoomWarningType::ResearchAvailable);
    else HideWarningBanner();
}

Engine::Routine RoomMainEntity::FollowResearch(std::shared_ptr<SharedModel::Research> research) {
    const auto isRunning = [&] { return research->ResearchState == SharedModel::ResearchState::Researching; };
    _sound = Others().Sounds->Play(AudioType::ResearchInProgress, true);
    roomWarningBannerOverlayUi->UpdateUi(RoomWarningType::Researching);
    while (isRunning() && research->ResearchTimeRemaining() > 0) co_await Engine::Wait(1);
    Others().Sounds->Stop(_sound);
    HideWarningBanner();  // nothing calls for the next one until the player comes home again, or lets go of the room
    if (isRunning()) SharedModel::ResearchManager::CompleteResearch(*research);  // or the server has told it first
    PlayersShip().RaiseVersion();  // what comes next is open now, also on a screen that is open already
    // Another device may have begun the next one meanwhile.
    if (SharedModel::ResearchManager::GetFirstResearchingResearch()) StartResearchValidation();
}

// ---- Ammunition ----

int RoomMainEntity::BuiltAmmo() const {
    const SharedModel::RoomLayout* const place = RoomLayout();
    return place && place->AmmoLayout ? place->AmmoLayout->Ammo.Quantity() : 0;
}

void RoomMainEntity::StartAmmoValidation() {
    const SharedModel::RoomLayout* const place = RoomLayout();
    if (!SharedModel::OrBlank(RoomDesign()).CanManufactureAmmo() || !IsFinished() || !place->AmmoLayout) return;
    _ammo.Stop();
    _ammo = FollowAmmo();
}

// Only where the player chooses what to build, an empty room asks for it.
Engine::Routine RoomMainEntity::FollowAmmo() {
    const SharedModel::RoomDesign& design = Room->Design();
    const bool isOrdered = !design.IsCarryingSingleAmmo();
    const auto left = [this] { return Deeds::AmmoTimeRemaining(Room->Id); };
    if (isOrdered && left() > 0) roomWarningBannerOverlayUi->UpdateUi(RoomWarningType::BuildingAmmoInProgress);
    const double whole = RoomLayout()->AmmoLayout->TotalBuildTime();
    for (double seconds = left(); seconds > 0; seconds = left()) {
        const int remaining = static_cast<int>(seconds);
        progressBarUi->Object().SetActive(true);
        RoomLayout()->UpdateBuiltAmmo(design, SharedModel::SharedManager::CurrentTime());
        if (isOrdered)
            progressBarUi->UpdateProgressBar(static_cast<int>(whole - seconds), static_cast<int>(whole), remaining,
                                             true);
        else progressBarUi->UpdateProgressBar(BuiltAmmo(), design.GetSingleAmmoCapacity(), remaining, true);
        roomAmmoRefillUiController->UpdateState(isOrdered ? RoomButtonDisplayState::Rush
                                                          : RoomButtonDisplayState::RushSingle);
        roomAmmoRefillUiController->UpdateUi(
            SharedModel::Translate("Speedup"),
            SharedModel::OVResourceGroupExtensions::ToKorrinObject(Deeds::AmmoRushCost(Room->Id)));
        co_await Engine::Wait(1);
    }
    progressBarUi->Object().SetActive(false);
    roomAmmoRefillUiController->UpdateState(RoomButtonDisplayState::None);
    if (!isOrdered || !RoomLayout()) co_return;
    RoomLayout()->UpdateBuiltAmmo(design, SharedModel::SharedManager::CurrentTime());
    if (BuiltAmmo()) HideWarningBanner();
    else roomWarningBannerOverlayUi->UpdateUi(RoomWarningType::RecommendBuildAmmo);
}

}  // namespace Orvane2
