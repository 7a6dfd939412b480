#include "Orvane2/Social/CrewPhotograph.h"

#include <algorithm>
#include <cmath>

#include "Core/Random.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Render/Drawing.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2, SharedModel::Character;

DESCRIBE_COMPONENT(StillFigure, Engine::SkeletonGraphic)
END

DESCRIBE_COMPONENT(PlayerProfileCrewsScrollCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(figure, bench)
END

DESCRIBE_COMPONENT(PlayerProfileCrewsScrollPanelController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(captain, nameTag, nameText, levelText, late)
    ACTION(HideName)
END

DESCRIBE_COMPONENT(PlayerProfileStatsCrew, PlayerProfileStatsContainer)
    MEMBERS(crewsScrollPanel, shipName)
END

// ---- One of them ----

void StillFigure::Pose(std::string_view movement, float seconds, std::string_view face, float faceSeconds) {
    constexpr float hangsStill = 1;
    AnimationState().Set(0, movement, true);
    AnimationState().Update(seconds);
    if (face.empty()) AnimationState().Clear(1);
    else AnimationState().Set(1, face, false);
    AnimationState().Update(faceSeconds);
    Skeleton().Place(AnimationState().Pose(), hangsStill, {0, 0});
    Changed();
}

void StillFigure::Update() {
    if (std::exchange(_drawings, Engine::Drawing::Changes()) != _drawings) Changed();
}

void PlayerProfileCrewsScrollCell::UpdateUi(const std::shared_ptr<Character>& character, int) {
    figure->Object().Get<CharacterAtlasController>()->Show(*character);
}

void PlayerProfileCrewsScrollCell::Stand(Vector2 foot, float unit, float dark, bool looksLeft, float benchWidth) {
    constexpr Vector2 size(7, 22), plank(1.2f, 2.2f);  // what a figure needs; the bench below it
    Object().SetPosition({foot, 0});
    Object().SetSize(unit * size);
    figure->Skeleton().ScaleX = looksLeft ? -1 : 1;
    figure->SetColor({1 - dark, 1 - dark, 1 - dark * 0.7f, 1});
    bench->SetActive(benchWidth > 0);
    bench->SetSize({benchWidth + plank.x * unit, plank.y * unit});
}

// ---- All of them ----

void PlayerProfileCrewsScrollPanelController::Init(std::vector<std::shared_ptr<Character>> crew, int seed) {
    constexpr size_t enoughWithoutOne = 4;
    _seed = seed;
    late->Object().SetActive(crew.size() > enoughWithoutOne);
    if (late->Object().IsActiveSelf()) {
        late->Show(crew.back());
        crew.pop_back();
    }
    UpdateData(std::move(crew));
}

void PlayerProfileCrewsScrollPanelController::ReloadCells(const TenvoEngine::ItemList& items) {
    GenericBasicDataDrivenController::ReloadCells(items);
    PlaceAll();
}

void PlayerProfileCrewsScrollPanelController::OnRectangleChanged() {
    if (Initialized()) PlaceAll();
}

// In rows on benches, the last one lowest. All look at their captain, who may hide half a face, not two. One blinks,
// and one looks elsewhere. A phone has room for a few of them only: the others are a swipe away.
void PlayerProfileCrewsScrollPanelController::PlaceAll() {
    constexpr float leastForAll = 560, deck = 0.085f, step = 9, captainSize = 1.5f, figureHeight = 22, widest = 9,
                    shadow[] = {0.04f, 0.14f, 0.3f}, aside[] = {4.6f, 3, 0};
    const Vector2 view = Object().Rectangle().Size();
    const size_t inSight = view.y < leastForAll ? 5 : 12, mostRows = view.y < leastForAll ? 2 : 3;
    const size_t count = CellDatas().size(), inRow = std::max(inSight, (count + mostRows - 1) / mostRows);
    const size_t rows = (count + inRow - 1) / inRow;
    const float unit = view.y / (view.y < leastForAll ? 54 : 48 + 8 * static_cast<float>(rows));
    const float gap = std::min((view.x - 7 * unit) / static_cast<float>(inSight), widest * unit);
    const float beyond = static_cast<float>(inRow - inSight) * gap, middle = (view.x + beyond) / 2;
    const float front = deck * view.y;
    HideName();
    contentContainer->SetSize({beyond, 0});
    captain->SetPosition({0, front - unit, 0});
    captain->SetSize(captainSize * figureHeight * unit * Vector2(1));

    Core::Random chance(static_cast<uint64_t>(_seed));
    const size_t blinks = static_cast<size_t>(chance.Next(static_cast<int>(std::max<size_t>(count, 1)))),
                 elsewhere = static_cast<size_t>(chance.Next(static_cast<int>(std::max<size_t>(count, 1))));
    size_t next = 0;
    for (size_t row = 0; row < rows; ++row) {
        const size_t behind = rows - 1 - row, people = (count - next + behind) / (behind + 1);
        for (size_t i = 0; i < people; ++i, ++next) {
            const auto uniform = [&](double from, double to) {
                return static_cast<float>(from + (to - from) * chance.NextDouble());
            };
            float x = (static_cast<float>(i) - static_cast<float>(people - 1) / 2) * gap + uniform(-0.5, 0.5) * unit;
            const bool isLeft = x < 0;
            if (std::abs(x) < widest * unit) x += (isLeft ? -1 : 1) * aside[behind] * unit;
            auto& somebody = *allCells[next]->Get<PlayerProfileCrewsScrollCell>();
            somebody.Object().SetActive(true);
            somebody.Stand({middle + x, front + static_cast<float>(behind) * step * unit}, unit, shadow[behind],
                           isLeft == (next == elsewhere), behind ? gap : 0);
            const float moment = uniform(0, 3);
            if (next == blinks) somebody.figure->Pose("Idle_Stand", moment, "Eyes_Blinking", 2.2f);
            else if (chance.Next(6) == 0) somebody.figure->Pose("Idle_Stand", moment, "Face_Happy", 0.7f);
            else somebody.figure->Pose("Idle_Stand", moment);
        }
    }
    HideExtraCells(static_cast<int>(count));
}

void PlayerProfileCrewsScrollPanelController::HideName() { nameTag->SetActive(false); }

void PlayerProfileCrewsScrollPanelController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    constexpr float overHead = 0.98f;
    TenvoEngine::Theme::PlaySound("RoomSelection");
    const Character& character = *dynamic_cast<PlayerProfileCrewsScrollCell&>(cell).Data();
    nameText->SetText(character.FullName());
    levelText->SetText(LevelText(character.Level));
    levelText->Object().SetActive(character.Level > 0);  // of others one sees only who they are
    nameTag->Get<RarityUIController>()->SetRarityColor(character.Design().Rarity);
    nameTag->SetActive(true);
    Engine::LayOut(*nameTag);  // it is as wide as the name, and stays in the picture
    const Engine::Object& words = *nameTag->Parent();
    Engine::Vector3 place = words.ToLocal(cell.Object().WorldPosition());
    const float most = std::max(0.0f, (words.Rectangle().Width - nameTag->Rectangle().Width) / 2);
    place.x = std::clamp(place.x, -most, most);
    place.y += overHead * cell.Object().Rectangle().Height;
    nameTag->SetPosition(place);
}

// ---- Whose ship it is ----

void PlayerProfileStatsCrew::InitProfileStatsContainer(const Profile& user) {
    std::vector<std::shared_ptr<Character>> crew;
    const SharedModel::Ship* const ship = user->GetShip();
    if (ship) crew = SharedModel::Each(ship->Characters);
    std::erase(crew, LeaderOf(*user));
    shipName->SetText(ship ? SharedModel::OrBlank(ship->ShipDesign()).ShipDesignName : Core::Text(""));
    crewsScrollPanel->Init(std::move(crew), UserIdOf(*user));
}

}  // namespace Orvane2
