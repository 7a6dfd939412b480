#include "Engine/Figures/SkeletonRenderer.h"

#include <fmt/format.h>

#include "Engine/Render/Pictures.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Sprites.h"

namespace Engine {
namespace {

// Puts on the whole set: every region whose name is that of a slot's part.
void Wear(Skeleton& skeleton, Skin& skin, std::string_view set,
          std::initializer_list<std::pair<const char*, const char*>> regions) {
    for (const auto& [slot, region] : regions) {
        const int index = skeleton.Data().FindSlot(slot);
        skin.Set(index, slot, std::make_shared<Attachment>(Attachment{slot, FigureAtlas::Find(set), region}));
    }
}

void DressAsCaptain(Skeleton& skeleton) {
    const auto skin = std::make_shared<Skin>("Captain");
    skin->Add(*skeleton.Data().FindSkin("Default"));
    Wear(skeleton, *skin, "SilverBun", {{"hair", "SilverBun"}});
    Wear(skeleton, *skin, "HeadScarf", {{"headdress", "HeadScarf"}});
    Wear(skeleton, *skin, "Oilskin",
         {{"clothes", "Oilskin_clothes"},
          {"clothes_sleeve_L", "Oilskin_sleeve_L"},
          {"clothes_sleeve_R", "Oilskin_sleeve_R"}});
    Wear(skeleton, *skin, "CanvasTrousers",
         {{"clothes_pants_L", "CanvasTrousers_pants_L"}, {"clothes_pants_R", "CanvasTrousers_pants_R"}});
    Wear(skeleton, *skin, "DeckBoots", {{"shoe_L", "DeckBoots_shoe_L"}, {"shoe_R", "DeckBoots_shoe_R"}});
    skeleton.SetSkin(skin);
}

// A strip of film for each movement: build/pictures/figure-NAME.png.
class FigureStrips : public ScreenTest {
protected:
    ~FigureStrips() override { EXPECT_EQ(world.Log, std::vector<std::string>()); }

    struct Shot {
        const char* Animation;
        const char* Build = "";
        std::vector<int> Frames = {};  // twelve even ones where none are told
    };
    static constexpr float Wide = 26, High = 34, Rate = 24;

    SkeletonRenderer& Put(const Shot& shot, int frame, int total, float x, float y) {
        Object& object = Object::Create("Figure");
        SkeletonRenderer& figure = object.Add<SkeletonRenderer>();
        DressAsCaptain(figure.Skeleton());
        figure.Skeleton().SetBuild(shot.Build);
        figure.AnimationState().SetBuild(shot.Build);
        const Animation& animation = *figure.Skeleton().Data().FindAnimation(shot.Animation);
        const bool isLoop = animation.Movement->IsLoop;
        const auto entry = figure.AnimationState().Set(0, shot.Animation, isLoop);
        const float slow = entry->Duration / animation.Duration;
        entry->Time = (static_cast<float>(frame) * slow - static_cast<float>(isLoop ? 0 : total)) / Rate;
        if (isLoop) entry->Time += std::ceil(total / Rate / entry->Duration) * entry->Duration - total / Rate;
        const float speed = figure.Skeleton().Stride(animation);
        object.SetPosition({x - speed * static_cast<float>(total) / Rate, y, 0});
        moving.emplace_back(&object, speed / Rate);
        return figure;
    }

    void SaveStrip(const std::string& name, const std::vector<Shot>& shots) {
        int most = 0;
        for (const Shot& shot : shots) most = std::max(most, static_cast<int>(shot.Frames.size()));
        static const uint8_t white[] = {255, 255, 255, 255};
        const float width = Wide * 6, height = High * 2 * static_cast<float>(shots.size());
        constexpr int total = 96;
        for (size_t row = 0; row < shots.size(); ++row) {
            const Shot& shot = shots[row];
            const auto data = SkeletonData::Find("Human");
            const float length = data->FindAnimation(shot.Animation)->Duration * Rate;
            for (int i = 0; i < 12; ++i) {
                const int frame = shot.Frames.empty() ? static_cast<int>(std::lround(length * i / 12)) : shot.Frames[i];
                const float x = (static_cast<float>(i % 6) + 0.45f) * Wide,
                            y = height - High * static_cast<float>(2 * row + i / 6 + 1) + 3;
                Put(shot, frame, total, x, y);
                if (i % 6) continue;
                SpriteRenderer& floor = Object::Create("Floor").Add<SpriteRenderer>();
                floor.SetSprite(Pictures::FromPixels("white", 1, 1, white));
                floor.SetSize({width, 0.15f});
                floor.SetColor(*Color::Parse("Rail"));
                floor.Object().SetPosition({width / 2, y, 0});
            }
        }
        Camera& camera = Object::Create("Camera").Add<Camera>();
        camera.IsOrthographic = true;
        camera.OrthographicSize = height / 2;
        camera.Object().SetPosition({width / 2, height / 2, -10});
        Canvas::SetScreen({1560, 1560 * height / width});
        StagePainter::Draw(camera);
        Drawing::WaitForAll();
        StagePainter::Draw(camera);
        for (int frame = 0; frame < total; ++frame) {
            for (const auto& [object, step] : moving)
                object->SetPosition(object->Placement().Position + Vector3(step, 0, 0));
            world.Step(1 / Rate);
            StagePainter::Draw(camera);
        }
        world.TimeScale = 0;  // the moment stands still for its picture
        SavePicture("figure-" + name, 1560, static_cast<int>(1560 * height / width));
        world.TimeScale = 1;
        world.Clear();
        moving.clear();
        world.Step(0);
    }
    std::vector<std::pair<Handle<Object>, float>> moving;
};

TEST_F(FigureStrips, EveryMovementHasItsStrip) {
    SaveStrip("Idle_Stand", {{"Idle_Stand", "", {0, 12, 24, 32, 38, 46, 54, 58, 66, 69, 73, 80}}});
    SaveStrip("Walking", {{"Walking"}});
    SaveStrip("Running", {{"Running"}});
    SaveStrip("Repairing_Hammer", {{"Repairing_Hammer", "", {0, 3, 6, 9, 11, 12, 13, 14, 15, 17, 19, 21}}});
    SaveStrip("Salute", {{"Salute", "", {0, 3, 5, 7, 9, 11, 14, 24, 34, 37, 40, 46}}});
    SaveStrip("Damage_Fire", {{"Damage_Fire", "", {0, 2, 5, 6, 7, 10, 13, 14, 16, 19, 22, 30}}});
    SaveStrip("Victory", {{"Victory", "", {0, 3, 6, 8, 10, 13, 16, 18, 20, 25, 30, 35}}});
    SaveStrip("Dragging", {{"Dragging"}});
    SaveStrip("Landing", {{"Landing", "", {0, 2, 4, 5, 6, 7, 8, 10, 12, 15, 18, 24}}});
    SaveStrip("builds", {{"Walking", "tall"}, {"Walking", "heavy"}, {"Walking", "small"}});
}

// The same people on a canvas, large and in all builds.
TEST_F(FigureStrips, AFigureStandsOnACanvas) {
    Object& row = Show(R"({"Name": "Row", "At": "Fill", "Children": [
        {"Name": "1", "At": "LeftCenter", "Position": [0, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Running"}},
        {"Name": "2", "At": "LeftCenter", "Position": [480, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Damage_Fire", "Build": "tall", "Height": 28}},
        {"Name": "3", "At": "LeftCenter", "Position": [960, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Victory", "Build": "heavy", "Height": 28}},
        {"Name": "4", "At": "LeftCenter", "Position": [1440, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Salute_hold", "Build": "small"}}]})");
    for (const auto& child : row.Children()) DressAsCaptain(child->Get<SkeletonGraphic>()->Skeleton());
    for (int i = 0; i < 3; ++i) {
        SavePicture("figure-canvas", 1920, 1080);
        Drawing::WaitForAll();
    }
}

}  // namespace
}  // namespace Engine
