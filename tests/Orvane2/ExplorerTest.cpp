#include <deque>
#include <iostream>
#include <map>
#include <set>

#include "Engine/Canvas/Graphic.h"
#include "Engine/Canvas/Pointer.h"
#include "Orvane2/WayfarerTest.h"

namespace Orvane2 {
namespace {

// Goes through the game by itself: wherever a way leads, it taps all that can be touched, once, and has a look in every
// window at what no screen before has shown. It knows objects, not words, so it does this in any language. What it
// finds stands in faults.txt: WINDOWS=FOLDER build/tests --gtest_filter='*Explorer*'. With WORDS=FILE it writes down
// what all screens say. WAY=battle goes only where that is part of the name.
struct Explorer : WayfarerTest, testing::WithParamInterface<std::tuple<const char*, bool>> {
    Explorer() {
        if (std::get<1>(GetParam())) window = {667, 375}, density = 160;
    }
    struct Touch {
        std::string What;
        Engine::Vector2 Place;
    };
    using Trail = std::vector<Touch>;  // one after the other

    // The rows of a list are alike.
    static std::string KindOf(const Engine::Object& object) {
        std::string path = object.Path();
        std::erase_if(path, [](unsigned char letter) { return std::isdigit(letter); });
        return path;
    }
    static const Engine::Object* TouchedAt(Engine::Vector2 place) {
        const auto takesTaps = [](const Engine::Object& object) {
            for (const auto& component : object.Components())
                if (auto* const handler = component->As<Engine::IPointerHandler>();
                    handler && handler->HandledActions() & static_cast<unsigned>(Engine::PointerAction::Click))
                    return true;
            return false;
        };
        const Engine::Object* met = Engine::Pointers::At(place);
        while (met && !takesTaps(*met)) met = met->Parent();
        return met;
    }
    static bool IsThere(const Touch& touch) {
        const Engine::Object* const met = TouchedAt(touch.Place);
        return met && KindOf(*met) == touch.What;
    }
    // All that a finger can meet: nothing is smaller than a thumb.
    static Trail Touches() {
        constexpr float Thumb = 40;
        const float step = Thumb * Engine::Canvas::UsualScale();
        const Engine::Vector2 screen = Engine::Canvas::Screen();
        Trail touches;
        std::set<const Engine::Object*> known{nullptr};
        for (float y = screen.y - step / 2; y > 0; y -= step)
            for (float x = step / 2; x < screen.x; x += step)
                if (const auto* const met = TouchedAt({x, y}); known.insert(met).second)
                    touches.push_back({KindOf(*met), {x, y}});
        return touches;
    }
    bool ShowsNews() {
        bool isNew = false;
        for (const Engine::Canvas* const shown : Engine::Canvas::All())
            shown->Object().Visit([&](const Engine::Object& object) {
                if (object.IsActive() && object.Get<Engine::Graphic>()) isNew |= seen.insert(KindOf(object)).second;
                return object.IsActive();
            });
        return isNew;
    }

    void Settle() {
        world.Steps(20, 0.05);
        LetTheServerKeepUp();
        world.Steps(5, 0.05);
    }
    void Try(Engine::Vector2 place) {
        Tap(place);
        if (Engine::Pointers::Selected()) Type("Pim");  // newcomers sign before they go anywhere
        Settle();
    }
    void Follow(const Deed& way, const Trail& trail) {
        GoHome();
        if (MainSceneController::Instance()) way.second();
        Settle();
        for (const Touch& touch : trail) {
            if (IsThere(touch)) {
                Try(touch.Place);
                continue;
            }
            const Trail touches = Touches();
            const auto moved = std::ranges::find(touches, touch.What, &Touch::What);
            if (moved != touches.end()) Try(moved->Place);  // some things are asked only once
        }
    }
    void LookAround(const Deed& way, const Trail& trail) {
        std::string name = NameOf(GetParam()) + " " + way.first;
        for (const Touch& touch : trail) name += ", " + touch.What.substr(touch.What.rfind('/') + 1);
        constexpr size_t Most = 200;  // of a file's name
        if (name.size() > Most) name.erase(0, name.size() - Most);
        std::cerr << name << std::endl;
        NoteWords(name);
        if (std::getenv("WINDOWS")) JudgeInEveryWindow(name);
    }
    void Explore(const Deed& way) {
        std::deque<Trail> trails{{}};
        fruitless.clear();
        bool isAway = false;  // from home, where there are other ways
        for (; !trails.empty(); trails.pop_front()) {
            const Trail& trail = trails.front();
            Follow(way, trail);
            if (trail.empty() && ShowsNews()) LookAround(way, trail);
            if (trail.empty()) isAway = !MainSceneController::Instance();
            if (isAway && MainSceneController::Instance()) continue;
            for (const Touch& touch : Touches()) {
                constexpr int Patience = 4;
                if (fruitless[touch.What] == Patience) continue;
                if (!IsThere(touch)) Follow(way, trail);
                Try(touch.Place);
                if (!ShowsNews()) {
                    ++fruitless[touch.What];
                    continue;
                }
                Trail further = trail;
                further.push_back(touch);
                LookAround(way, further);
                trails.push_back(further);
                Follow(way, trail);
            }
        }
    }

    static std::string NameOf(const ParamType& param) {
        const auto& [account, isPhone] = param;
        return std::string(*account ? account : "guest") + (isPhone ? "_phone" : "");
    }

    std::set<std::string> seen;
    std::map<std::string, int> fruitless;  // touches of anything that have shown nothing new
};

TEST_P(Explorer, SeesEveryScreen) {
    if (!std::getenv("WINDOWS") && !std::getenv("WORDS")) GTEST_SKIP() << "It takes long.";
    Arrive(std::get<0>(GetParam()));
    const char* const only = std::getenv("WAY");
    for (const Deed& way : Ways())
        if (!only || way.first.find(only) != std::string::npos) Explore(way);
}

// What opens on a phone stands there differently from what was open before the window became as small.
INSTANTIATE_TEST_SUITE_P(Everybody, Explorer,
                         testing::Combine(testing::Values("", "newcomer", "captain", "admiral"), testing::Bool()),
                         [](const auto& who) { return Explorer::NameOf(who.param); });

}  // namespace
}  // namespace Orvane2
