#pragma once
#include "Engine/Figures/SkeletonRenderer.h"
#include "Orvane2/Social/PlayerProfile.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

// Everybody aboard has come before the ship for a photograph. Chance places them, always the same for one player.
namespace Orvane2 {

class CharacterHead;

// Does not move, so that a whole crew costs as much as a picture.
class StillFigure : public Engine::SkeletonGraphic {
public:
    // As the movements are after so many seconds; the second one, if there is one, lies over the first.
    void Pose(std::string_view movement, float seconds, std::string_view face = {}, float faceSeconds = 0);
    void Update() override;
    COMPONENT

private:
    int64_t _drawings = 0;  // how many had arrived when it was last drawn
};

// Somebody of the crew, who says their name when touched.
class PlayerProfileCrewsScrollCell
    : public TenvoEngine::GenericBasicDataDrivenCellController<std::shared_ptr<SharedModel::Character>> {
public:
    Engine::Handle<StillFigure> figure;
    Engine::Handle<Engine::Object> bench;  // for who stands behind others
    // `unit` is how large one of the figure is; the darker, the farther behind.
    void Stand(Engine::Vector2 foot, float unit, float dark, bool looksLeft, float benchWidth);
    COMPONENT

protected:
    void UpdateUi(const std::shared_ptr<SharedModel::Character>& character, int index) override;
};

// Rows of people. The captain is not among them.
class PlayerProfileCrewsScrollPanelController
    : public TenvoEngine::GenericBasicDataDrivenController<std::shared_ptr<SharedModel::Character>> {
public:
    Engine::Handle<Engine::Object> captain;  // the place in the middle of the front
    Engine::Handle<Engine::Object> nameTag;  // of whoever was touched
    Engine::Handle<Engine::Label> nameText, levelText;
    Engine::Handle<CharacterHead> late;  // who has not come out yet

    void Init(std::vector<std::shared_ptr<SharedModel::Character>> crew, int seed);
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    void HideName();
    void OnRectangleChanged() override;
    COMPONENT

protected:
    void ReloadCells(const TenvoEngine::ItemList& items) override;

private:
    void PlaceAll();
    int _seed = 0;
};

class PlayerProfileStatsCrew : public PlayerProfileStatsContainer {
public:
    Engine::Handle<PlayerProfileCrewsScrollPanelController> crewsScrollPanel;
    Engine::Handle<Engine::Label> shipName;  // painted on the hull
    void InitProfileStatsContainer(const Profile& user) override;
    COMPONENT
};

}  // namespace Orvane2
