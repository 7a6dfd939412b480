#include "Engine/Render/Painter.h"
#include "Engine/ScreenTest.h"
#include "Orvane2/Story/MissionPanelControllerBase.h"

namespace Orvane2 {

using TenvoEngine::Typewriter;

struct Box : StoryDialogueController {
    std::string Log;
    void FinishDisplayText(const std::string& text) override { Log += text + "|"; }
    void UpdateUIByPosition(TargetPosition) override {}
    COMPONENT
};
DESCRIBE_COMPONENT(Box, StoryDialogueController)
END

struct Teller : MissionPanelControllerBase {
    void SetWaitsForTap(bool waits) { _manualEndStoryRequired = waits; }
};

struct MissionPanelTest : Engine::ScreenTest {
    Box& box = *Show(R"({"Name":"Box","Size":[400,100],"Box":{"contentText":"Text"},
        "Children":[{"Name":"Text","Size":[120,100],"Label":{},"Typewriter":{}}]})")
                    .Get<Box>();
    Engine::Label& label = *canvas->Find("Text")->Get<Engine::Label>();
    Teller teller;
    int autoEnds = 0, manualEnds = 0;

    MissionPanelTest() {
        teller.DialogueController = &box;
        teller.StoryEndAutoDelegate = [this](const std::string&) { ++autoEnds; };
        teller.StoryEndManualDelegate = [this](const std::string& last) {
            ++manualEnds;
            EXPECT_EQ(last, "Bring oil.");
        };
    }
    // The glyphs that are drawn, by their places.
    size_t Drawn() {
        Engine::DrawList shapes;
        Engine::Painter painter(shapes, {0, 0, 1920, 1080});
        painter.Transform = label.Object().WorldMatrix();
        label.Paint(painter);
        return shapes.Vertices.size() / 4;
    }
};

TEST_F(MissionPanelTest, WritesByTimeAndGoesOnWithTaps) {
    teller.StartStory({"The lamp is out.", "Bring oil."});
    EXPECT_EQ(Drawn(), 1);
    world.Steps(1, 6.5 * Typewriter::SecondsPerLetter);  // a slow frame
    EXPECT_EQ(Drawn(), 7);                               // and a blank
    teller.OnPointerClick();
    EXPECT_EQ(Drawn(), 13);
    EXPECT_EQ(box.Log, "The lamp is out.|");
    teller.OnPointerClick();
    EXPECT_EQ(Drawn(), 1);
    world.Steps(60, 1.0 / 60);
    EXPECT_EQ(box.Log, "The lamp is out.|Bring oil.|");
    EXPECT_EQ(autoEnds + manualEnds, 0);
    teller.OnPointerClick();
    EXPECT_EQ(manualEnds, 1);
}

TEST_F(MissionPanelTest, EndsByItselfWhereNoTapIsNeeded) {
    teller.SetWaitsForTap(false);
    teller.StartStory({""});
    EXPECT_EQ(autoEnds, 1);  // nothing to write
    teller.StartStory({"The lamp is out."});
    EXPECT_EQ(autoEnds, 1);
    world.Steps(60, 1.0 / 60);
    EXPECT_EQ(autoEnds, 2);
}

}  // namespace Orvane2
