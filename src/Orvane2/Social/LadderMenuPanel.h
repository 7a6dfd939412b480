#pragma once
#include "Core/Enum.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

class LadderTabController;

ENUM(LadderTabs, Starlog = 0, Leaderboard = 1, Objectives = 2, Achievement = 3, Collection = 4)

// What the player has done, and how they stand among others. It opens where something is to be done.
class LadderMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "LadderMenuPanel";

    Engine::Handle<LadderTabController> tabPanelController;

    void SelectTab(LadderTabs tab);
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
