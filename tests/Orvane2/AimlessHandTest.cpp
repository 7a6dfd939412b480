#include <iostream>

#include "Engine/Canvas/Pointer.h"
#include "Orvane2/WayfarerTest.h"

namespace Orvane2 {
namespace {

// A hand without a plan: wherever it comes, it taps, drags, writes and puts the game aside. What ends the game here, or
// leaves an error in its log, would do so for a player. Its deeds go to standard error; the last one is to blame. Other
// dice: --gtest_shuffle --gtest_random_seed=7
struct AimlessHand : WayfarerTest, testing::WithParamInterface<const char*> {
    AimlessHand() {
        Engine::Drawing::SetCacheFolder(testing::TempDir() + "pictures");  // it may clear them
        logOfWorld = Core::SetLogSink([this](Core::LogLevel level, std::string_view line) {
            if (level == Core::LogLevel::Info) return;
            std::cerr << "  " << line << std::endl;
            const bool wasAwayForLong = line.ends_with("Heart beat alive time is Expired");
            if (level == Core::LogLevel::Error && !wasAwayForLong) errors.emplace_back(line);
        });
    }
    ~AimlessHand() override {
        Core::SetLogSink(logOfWorld);
        Engine::Drawing::SetCacheFolder("build/cache/pictures");
    }

    // ---- What it does there ----
    Engine::Vector2 Somewhere() { return Engine::Canvas::Screen() * Engine::Vector2(Roll(100), Roll(100)) / 100.0f; }
    void TapSomething(int times = 1) {
        std::vector<Engine::Handle<Engine::Control>> parts;
        for (const Engine::Canvas* const shown : Engine::Canvas::All())
            for (const auto& part : shown->Object().GetAllInChildren<Engine::Control>())
                if (part->CanBeUsed() && IsInReach(part->Object())) parts.push_back(part);
        if (parts.empty()) return;
        const auto part = OneOf(parts);
        std::cerr << "  " << part->Object().Path() << std::endl;
        const Engine::Vector2 place = ScreenBounds(part->Object()).Center();
        for (int i = 0; i < times; ++i) Tap(place);
        if (part && part->As<Engine::TextField>()) {
            Type("Ahoy " + std::to_string(Roll(100)));
            if (Roll(2)) Press(Engine::Key::Enter);
        }
    }
    static bool IsInReach(const Engine::Object& part) {
        const Engine::Object* const top = Engine::Pointers::At(ScreenBounds(part).Center());
        return top && top->IsChildOf(part);
    }
    void Press(Engine::Key key) {
        for (const bool isDown : {true, false}) Hold(key, isDown), world.Steps(1, 0.05);
    }
    void PutAside() {
        world.TellFocus(false), world.TellPause(true);
        PassTime(OneOf(std::vector{1, 60, 3600, 86400}));
        world.TellPause(false), world.TellFocus(true);
    }
    void Resize() {
        constexpr float Phone = 160;
        const bool isPhone = Roll(2);
        Engine::Canvas::SetDensity(isPhone ? Phone : 0);
        Engine::Canvas::SetScreen(isPhone ? Engine::Vector2(844, 390) : Engine::Vector2(1920, 1080));
    }
    Deed Anything() {
        using enum Engine::Key;
        const size_t kind = Roll(20);
        if (kind < 10) return {"Tap", [this] { TapSomething(); }};
        if (kind < 12) return {"Tap twice", [this] { TapSomething(2); }};
        if (kind < 16) return {"Tap somewhere", [this] { Tap(Somewhere()); }};
        if (kind < 18)
            return {"Drag", [this] {
                        const auto from = Somewhere();
                        Drag(from, Somewhere() - from);
                    }};
        if (kind < 19) return {"Key", [this] { Press(OneOf(std::vector{Escape, Escape, Enter, Tab, Left, Up})); }};
        return Roll(2) ? Deed{"Put aside", [this] { PutAside(); }} : Deed{"Resize", [this] { Resize(); }};
    }

    void Do(const Deed& deed) {
        if (HasFailure()) return;
        std::cerr << deed.first << std::endl;
        deed.second();
        world.Steps(static_cast<int>(Roll(5)), 0.05);
        EXPECT_TRUE(errors.empty()) << errors.front();
    }
    Core::LogSink logOfWorld;
    std::vector<std::string> errors;
};

TEST_P(AimlessHand, TheGameGoesOn) {
    Arrive(GetParam());
    std::vector<Deed> ways = Ways();
    std::ranges::shuffle(ways, dice);
    for (const Deed& way : ways) {
        Do({"Home", [this] { GoHome(); }});
        if (MainSceneController::Instance()) Do(way);
        for (int i = 0; i < 20; ++i) {
            Do(Anything());
            if (Roll(3) == 0) LetTheServerKeepUp();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Everybody, AimlessHand, testing::Values("", "newcomer", "captain", "admiral"),
                         [](const auto& who) { return *who.param ? who.param : "guest"; });

}  // namespace
}  // namespace Orvane2
