#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Effects/Lines.h"
#include "TenvoEngine/Layout/Pages.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// Who buys in the harbour becomes a friend of the house. The tiers stand below a garland; a lamp on it is lit for each
// one that was reached.
namespace SharedModel {
struct VipDesign;
}

namespace Orvane2 {

// A string that hangs from lamp to lamp and shines up to a place.
class Garland : public Engine::Component {
public:
    Engine::Handle<Engine::LineGraphic> wholeLine, litLine;
    float sag = 18;

    void HangOn(std::vector<Engine::Handle<Engine::Object>> lamps);
    void LightUpTo(float place);  // 2.5 is halfway from the third lamp to the fourth
    void LateUpdate() override;   // follows the lamps
    COMPONENT

private:
    Engine::Vector2 PlaceOf(const Engine::Object& lamp) const;
    void Hang();
    std::vector<Engine::Handle<Engine::Object>> _lamps;
    std::vector<Engine::Vector2> _points;
    float _lit = 0;
};

class VipTierCellController : public Engine::Component {
public:
    Engine::Handle<Engine::Image> lamp, plate, tierProfileImage;
    Engine::Handle<Engine::Label> vipTitle, pointText, descriptionText, nextTierRequireText;
    Engine::Handle<Engine::Object> perks;
    Engine::Handle<Engine::CanvasGroup> body, statContainerCanvasGroupUi;

    std::vector<std::string> tierPictures;  // by level

    bool NextUnlock = false;  // it was just reached, and is unlocked when it comes into the middle

    void UpdateUi(const SharedModel::VipDesign& tier);
    void ShowState(bool isReached, bool isCurrent, int pointsToNext);
    void ToggleTransition(bool isOn, bool animation);  // it rises and tells its perks, or steps back
    COMPONENT

private:
    void UpdateCellState();
    void PlayUnlockAnimation();
    bool _isReached = false, _isCurrent = false, _isOn = false;
    std::string _nextTierRequirement;
    Engine::Tween _position, _transparency;
};

// One tier stands in the middle, between those beside it.
class VipProgressMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "VipProgressMenuPanel";
    Engine::Handle<TenvoEngine::PageViewScript> tierView;
    Engine::Handle<Garland> garland;
    Engine::Handle<Engine::Object> blockPanelUi;  // while the light moves on

    // From the points that the player had before to those of now. Where they are the same nothing moves.
    static void ShowVipProgressMenuPanel(int fromPoint, int toPoint);
    Engine::Routine UpdateProgressWithUserPoint(int from, int to);
    void LateUpdate() override;
    COMPONENT

private:
    void ShowTiers(int points);
    void FitCards();
    void UpdateToggleState(bool animation);
    std::vector<const SharedModel::VipDesign*> _tiers;  // the lowest first
    std::vector<Engine::Handle<VipTierCellController>> _cells;
    int _curPageIndex = 0;
    Engine::Vector2 _view{0};
};

}  // namespace Orvane2
