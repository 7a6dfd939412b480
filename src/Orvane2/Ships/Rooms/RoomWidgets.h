#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Assets/AssetConfig.h"

// Small signs that stand before rooms in the world.
namespace Orvane2 {

// How much of something there is, and how long it still takes.
class RoomProgressBarUi : public Engine::Component {
public:
    Engine::Handle<Engine::Image> progressBar;
    Engine::Handle<Engine::Label> progressValueTxt, progressTimeTxt;

    void UpdateProgressBar(int current, int maximum);
    // Without a second left no time shows. As clock text or in words.
    void UpdateProgressBar(int current, int maximum, int seconds, bool showTime);
    COMPONENT
};

// What a room is doing, or asks for.
class RoomWarningOverlayUi : public Engine::Component {
public:
    Engine::Handle<Engine::Image> warningIcon;
    Engine::Handle<Engine::Label> warningText;
    Engine::Color inProgressLineColor, hintLineColor;  // for work that goes on, and for what the player could do

    void UpdateUi(RoomWarningType type);
    static std::string_view GetWarningByRoomWarningType(RoomWarningType type);
    void LateUpdate() override;  // it stays within its room
    COMPONENT
};

}  // namespace Orvane2
