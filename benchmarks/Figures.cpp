/*
 * Measures animated figures on the stage: the time of a frame, the number of draw calls, and the
 * longest frame when figures appear or change their size. Crowd builds a camera and rows of
 * dressed, walking people and draws them until all is ready. After that each call of Frame steps
 * the world once and returns what the camera draws, with no window involved.
 */
#include <algorithm>
#include <chrono>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Figures/CharacterSkinOptimiserController.h"
#include "Engine/Figures/SkeletonRenderer.h"
#include "Engine/World.h"
#include "Promise.h"

using namespace Engine;

namespace {

// People with 20 parts who all walk before a camera.
struct Crowd {
    explicit Crowd(int count) {
        Canvas::SetScreen({1920, 1080});
        Object& eye = Object::Create("Camera");
        eye.SetPosition({200, 110, -300});
        Eye = &eye.Add<Camera>();
        Add(count);
        // LongestTime is shared by the whole process. It is lifted for the two warm-up frames, so
        // that it holds nothing back there, and put back so that the measured frames work under
        // the usual limit.
        const double longest = std::exchange(CharacterSkinOptimiserController::LongestTime, INFINITY);
        Frame();
        Drawing::WaitForAll();
        Frame();
        CharacterSkinOptimiserController::LongestTime = longest;
    }
    Object& Add(int count) {
        Object& all = Object::Create("Crowd");
        const auto data = SkeletonData::Find("Human");
        // One skin is shared by all figures of a call: the default one, with six slots dressed
        // anew.
        const auto skin = std::make_shared<Skin>();
        skin->Add(*data->FindSkin("Default"));
        for (const auto& [slot, region] : {std::pair("clothes", "Oilskin_clothes"),
                                           {"clothes_sleeve_L", "Oilskin_sleeve_L"},
                                           {"clothes_sleeve_R", "Oilskin_sleeve_R"},
                                           {"clothes_pants_L", "CanvasTrousers_pants_L"},
                                           {"clothes_pants_R", "CanvasTrousers_pants_R"},
                                           {"hair", "SilverBun"}}) {
            // The set is the part before the first underscore: "Oilskin_sleeve_L" gives "Oilskin".
            // "SilverBun" has none, so the whole name is taken.
            const std::string_view set = std::string_view(region).substr(0, std::string_view(region).find('_'));
            skin->Set(data->FindSlot(slot), slot,
                      std::make_shared<Attachment>(Attachment{slot, FigureAtlas::Find(set), region}));
        }
        for (int i = 0; i < count; ++i) {
            Object& object = Object::Create("Figure", &all);
            // Twenty in a row: figure 45 stands at 100, 44.
            object.SetPosition({i % 20 * 20, i / 20 * 22, 0});
            SkeletonRenderer& figure = object.Add<SkeletonRenderer>();
            figure.Skeleton().SetSkin(skin);
            // Each one starts 0.1 s further on than the last, so they do not all walk in the same
            // pose.
            figure.AnimationState().Set(0, "Walking", true)->Time = static_cast<float>(i) * 0.1f;
            figure.AnimationState().Set(1, "Eyes_Blinking", true);
        }
        return all;
    }
    const DrawList& Frame() {
        World.Step(1.0 / 60);
        return StagePainter::Draw(*Eye);
    }

    Engine::World World;
    Camera* Eye = nullptr;
};

}  // namespace

PROMISE("200 figures of 20 parts that walk", "ms", 1) {
    Crowd crowd(200);
    return Benchmarks::Microseconds([&] { Benchmarks::Keep(crowd.Frame().Batches.size()); }) / 1000;
}

// The temporary crowd lives until the end of the statement, so its draw list can still be read
// here.
PROMISE("draw calls for a figure of 20 parts", "", 1) { return static_cast<double>(Crowd(1).Frame().Batches.size()); }

PROMISE("draw calls for 40 people who all burn", "", 3) {
    Crowd crowd(40);
    for (const auto& root : crowd.World.Roots())
        for (const auto& person : root->GetAllInChildren<StageGraphic>())
            person->SetValue(ShaderProperty("_BurnFade"), Vector4(1));
    return static_cast<double>(crowd.Frame().Batches.size());
}

PROMISE("the longest frame while 100 dressed people appear", "ms", 3) {
    using Clock = std::chrono::steady_clock;
    Crowd crowd(1);
    double best = INFINITY;
    for (int round = 0; round < 20; ++round) {
        double longest = 0;
        // The clock starts before the people are added, so their making counts for the first
        // frame. From then on the end of one frame is the start of the next, with no gap between
        // them.
        auto start = Clock::now();
        Object& people = crowd.Add(100);
        for (int frame = 0; frame < 40; ++frame) {
            crowd.Frame();
            const auto end = Clock::now();
            longest = std::max(longest, std::chrono::duration<double>(end - std::exchange(start, end)).count());
        }
        people.Destroy();
        crowd.Frame();
        // The best of twenty rounds, each judged by its longest frame. Destroying the people and
        // the frame after it belong to no round.
        best = std::min(best, longest);
    }
    return best * 1000;
}

// When a camera comes near, everybody is put together anew in the next size.
PROMISE("the frame in which 40 figures change their size", "ms", 8) {
    Crowd crowd(40);
    const auto frameAt = [&](float distance) {
        crowd.Eye->Object().SetPosition({200, 20, -distance});
        return Benchmarks::Keep(crowd.Frame().Batches.size());
    };
    frameAt(150), Drawing::WaitForAll();
    // Each run has two frames, and each of them changes the distance, since the last one always
    // ends at 150. Hence 2000: two frames, and microseconds to milliseconds.
    return Benchmarks::Microseconds([&] { frameAt(300), frameAt(150); }) / 2000;
}
