#pragma once
#include "Engine/Tween.h"
#include "Orvane2/Ships/GameEntity.h"
#include "Orvane2/Widgets/SelectionMenu.h"

namespace SharedModel {
struct Character;
struct Item;
struct Room;
}  // namespace SharedModel

namespace Orvane2 {

// What the player can do with what they picked. Some have a price.
struct SelectionOption {
    EntitySelectionEnum Action;
    std::optional<SharedModel::ParseObject> Cost;
    bool operator==(const SelectionOption& other) const {  // they follow the record in each frame
        return Action == other.Action && (Cost ? Cost->Quantity() : 0) == (other.Cost ? other.Cost->Quantity() : 0);
    }
};
std::vector<SelectionOption> OptionsFor(const SharedModel::Room& room);
std::vector<SelectionOption> OptionsFor(const SharedModel::Character& character);
std::vector<SelectionOption> OptionsFor(const SharedModel::Item& module);

// The actions beside what is picked on the ship. It opens and closes with the selection.
class SelectionMenu : public Engine::Component {
public:
    Engine::Handle<Engine::Object> frame;  // as large as what is picked; the sides hang on it
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    std::vector<Engine::Handle<SelectionMenuContainerDir>> directionContainers;

    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

private:
    void ShowSelection();
    void Show(const std::vector<SelectionOption>& options);
    void OnMenuItemSelected(EntitySelectionEnum action);

    Core::Subscription _selectionChanged;
    std::vector<SelectionOption> _shown;
    Engine::Tween _grow;
};

}  // namespace Orvane2
