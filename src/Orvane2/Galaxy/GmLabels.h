#pragma once
#include <cmath>

#include "Engine/Canvas/Canvas.h"

// Names, flags and times lie on the glass of the map, beside the panels. None covers another: what weighs more chooses
// its place first, what finds none waits unseen until there is room.
namespace Orvane2 {

// Templates have the other weights. Up to 1 it is worth that counts.
struct GmWeight {
    static constexpr float Flag = 8, Here = 5, Course = 4, Mission = 3, Selected = 2;
    static constexpr float Beside = 1.7f;  // the flag of another planet than the one that one looks at from near
};

// A drawing stands on the lower edge of its frame, and leaves the other sides free.
Engine::Rectangle WithoutAir(const Engine::Rectangle& frame);

class GmLabel : public Engine::Component {
public:
    bool isPanel = false;  // of the screen: what is selected, or weighs more, may lie below it
    float weight = 0;

    // The places of its pivot below its parent, which has no size; the best first. Without any it stays where it is.
    void Stand(std::vector<Engine::Vector2> places);
    // Where it lies on that side of something: (1, 0) is right of it.
    Engine::Vector2 Beside(const Engine::Rectangle& thing, Engine::Vector2 side) const;
    // The name of a picture: below it, or on another side. Other names keep away from the picture, too.
    void StandBeside(const Engine::Rectangle& picture);
    // Below it or nowhere: among many alike, one could not tell whose name it is.
    void StandBelow(const Engine::Rectangle& frame);
    bool IsShown() const;  // also while it fades in

    void OnEnable() override;
    void OnDestroy() override;
    COMPONENT

private:
    friend class GmLabels;
    bool IsMovable() const { return !_places.empty(); }
    bool IsOnMap() const;
    bool IsCaptain() const { return weight < 0; }  // one of the many who lie at a planet
    Engine::Rectangle At(size_t place) const;      // in pixels
    Engine::Rectangle Seen(const Engine::Rectangle& ofParent) const;
    void Choose(int place);
    void Fade(bool isWanted);

    static constexpr int Nowhere = -1;
    std::vector<Engine::Vector2> _places;
    Engine::Rectangle _picture;
    int _place = Nowhere;
};

class GmLabels : public Engine::Component {
public:
    void LateUpdate() override;
    COMPONENT

private:
    void GiveWay() const;
    bool IsCameraAtRest();  // at home
    int64_t _seen = -1;     // the changes of the picture
    float _zoom = 0;        // of the ship's camera
};

}  // namespace Orvane2
