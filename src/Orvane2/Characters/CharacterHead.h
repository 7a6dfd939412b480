#pragma once
#include "Engine/Figures/SkeletonRenderer.h"
#include "Orvane2/Session/ModelUpdateTracker.h"

namespace SharedModel {
struct Character;
struct CharacterDesign;
struct IUserProfile;
struct Ship;
}  // namespace SharedModel

namespace Orvane2 {

// The head of somebody in a small round window, for lists, displays and battles. It does not move, so that a screen
// full of them costs as much as one of pictures. A template has it as {"Use": "Characters/Head", "Name": "Captain"}.
class CharacterHead : public Engine::Graphic, public Engine::Figure {
public:
    void Show(std::shared_ptr<SharedModel::Character> character);  // null shows a ship without a crew
    void Show(const SharedModel::CharacterDesign& design);
    void SetLine(Engine::Color color);  // around the window

    void OnWake() override;
    void Update() override;
    void Paint(Engine::Painter& painter) const override;
    void OnDestroy() override { _record.Cleanup(); }
    COMPONENT

private:
    void Dress();

    Engine::Color _ground, _lineColor;
    float _lineWidth = 0;
    bool _isSquare = false;  // fills its whole rectangle, as in a frame on a wall
    std::shared_ptr<SharedModel::Character> _character;
    std::optional<int> _dressedAs;  // by the id of its design
    ModelUpdateTracker _record{*this};
    int64_t _drawings = 0;  // how many had arrived when it was last painted
};

// Whose head stands for a ship: its captain's, or that of whoever joined first. Null for a ship without a crew.
std::shared_ptr<SharedModel::Character> LeaderOf(const SharedModel::Ship& ship);
// The same for a player, however much is known of them. Null where nothing tells what their captain looks like.
std::shared_ptr<SharedModel::Character> LeaderOf(const SharedModel::IUserProfile& player);

}  // namespace Orvane2
