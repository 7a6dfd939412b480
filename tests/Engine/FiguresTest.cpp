/*
 * Tests figures from the single animation track up to whole drawn people. An AnimationState turns
 * named animations into a pose, a Skeleton places its bones by that pose and draws the parts of
 * its skin, and a SkeletonRenderer does both for an object of the world. Parts are fetched from
 * atlases and packed by work that may still be running after a draw, so the tests draw, wait for
 * Drawing::WaitForAll and draw again where the result matters. The last group saves film strips
 * and scenes as pictures.
 */
#include "Engine/Figures/SkeletonRenderer.h"

#include <glm/geometric.hpp>
#include <set>

#include "Core/Files.h"
#include "Engine/Render/Pictures.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Sprites.h"

namespace Engine {
namespace {

// What is worn: sets of parts, each with the slot of a part that has no other name than its set.
using Clothes = std::vector<std::pair<std::string, std::string>>;

// Builds a skin from the figure's own parts and the given sets, and puts it on. For each set it
// goes through all slots and takes whatever region fits, so one set can fill many slots: CrabBody
// gives the slot hand_L its region CrabBody_hand_L if there is one. Each set must exist, since
// Find gives null for an unknown one.
void Dress(Skeleton& skeleton, const Clothes& clothes) {
    const auto skin = std::make_shared<Skin>("Clothes");
    // The figure's own parts go in first, so that the clothes are laid over them.
    skin->Add(*skeleton.Data().FindSkin("Default"));
    for (const auto& [only, set] : clothes) {
        const auto atlas = FigureAtlas::Find(set);
        for (const SkeletonData::Slot& slot : skeleton.Data().Slots) {
            // The prefix has 8 letters and is not part of the names in the atlas.
            const std::string part = slot.Name.starts_with("clothes_") ? slot.Name.substr(8) : slot.Name;
            // A set with a region of just its own name belongs to the one slot given with it:
            // SilverBun goes to hair as SilverBun, not as SilverBun_hair. In the other slots the
            // name is put together from set and part.
            const std::string region = slot.Name == only && atlas->Has(set) ? set : set + '_' + part;
            if (atlas->Has(region))
                skin->Set(skeleton.Data().FindSlot(slot.Name), slot.Name,
                          std::make_shared<Attachment>(Attachment{slot.Name, atlas, region}));
        }
    }
    // This has to come last, because a skeleton does not notice what is added to a skin after it
    // was set.
    skeleton.SetSkin(skin);
}

// Worn by each strip that names nothing else. An empty slot name equals that of no slot, so the
// trousers and boots are found only through regions with a part in their name.
const Clothes Captain = {{"hair", "SilverBun"},
                         {"headdress", "HeadScarf"},
                         {"clothes", "Oilskin"},
                         {"", "CanvasTrousers"},
                         {"", "DeckBoots"}};

// What somebody holds who moves like this.
Clothes WeaponFor(std::string_view animation) {
    // The words are looked for anywhere in the name and in this order, and the first that fits
    // decides.
    static constexpr std::pair<std::string_view, const char*> weapons[] = {
        {"Rifle", "HarpoonRifle"}, {"Pistol", "FlarePistol"},      {"2Guns", "RivetGun"},
        {"Sword", "IcePick"},      {"Aiming_Hammer", "SoupLadle"}, {"ArmSwingAttack", "SoupLadle"}};
    for (const auto& [word, weapon] : weapons)
        if (animation.find(word) != std::string_view::npos) return {{"weapon", weapon}};
    // An empty hand is the usual case: Repairing_Hammer holds nothing, for the word is
    // Aiming_Hammer.
    return {};
}

// ---- Tracks ----

// What somebody hears of tracks, as one text: "+" started, "-" ended, "." completed, "!" what an animation tells.
class TracksTest : public testing::Test {
protected:
    // At 24 frames a second Nod lasts 1 s and raises its number evenly to 24, so the number tells
    // the frame; its event comes at 0.5 s. Nods lasts 0.5 s and stays at 50. Blink touches only
    // the eyes.
    static constexpr const char* File =
        R"({"Slots": {"eyes": {}}, "Poses": {"stand": {"nod": 0, "eyes": ""}}, "Animations": {
        "Nod": {"Frames": 24, "Events": {"12": "now"}, "Keys": [{"At": 0, "nod": 0}, {"At": 24, "nod": 24, "Ease": "Linear"}]},
        "Nods": {"Frames": 12, "Loop": true, "Keys": [{"At": 0, "nod": 50}]},
        "Blink": {"Frames": 4, "Loop": true, "Keys": [{"At": 0, "eyes": "shut"}]}}})";
    TracksTest() {
        // Makes a listener for each sign. The sign is captured by value, since the inner function
        // is called long after this one has returned.
        const auto tell = [this](const char* sign) {
            return [this, sign](TrackEntry& entry) { Heard += sign + std::string(entry.Name()) + " "; };
        };
        State.Started.Add(tell("+")), State.Ended.Add(tell("-")), State.Completed.Add(tell("."));
        State.Happened.Add([this](TrackEntry&, const std::string& name) { Heard += "!" + name + " "; });
        // Without mixing, a new animation holds fully from its first step, and the numbers below
        // are exact.
        State.DefaultMix = 0;
    }
    // Runs the state in steps of 0.05 s and returns what was heard in that time only. Rounding
    // keeps a product such as 2.9999 from losing a step.
    std::string After(double seconds) {
        for (int i = 0; i < std::lround(seconds * 20); ++i) State.Update(0.05f);
        return std::exchange(Heard, "");
    }
    // The file has a single channel with a number, so the first one is nod.
    float Nod() const { return State.Pose().Numbers.front(); }

    // Stands before State and therefore outlives it, since the listeners write into it.
    std::string Heard;
    AnimationState State{std::make_shared<SkeletonData>(File)};
};

// Shows that an animation which does not loop completes once and then holds its last pose until it
// is replaced or cleared.
TEST_F(TracksTest, AnAnimationPlaysToItsEndAndStaysThere) {
    // An unknown name gives null and leaves the track as it was.
    EXPECT_EQ(State.Set(0, "Somersault", true), nullptr);
    const auto entry = State.Set(0, "Nod", false);
    int started = 0;
    // Set tells nothing itself. The start is told in the next update, so a listener added now
    // still hears it.
    entry->Started.Add([&](TrackEntry&) { ++started; });  // in time, though it plays already
    EXPECT_EQ(After(0.75), "+Nod !now ");
    EXPECT_EQ(started, 1);
    EXPECT_NEAR(Nod(), 18, 0.1);
    // It completes at 1 s but is not ended: it stays on its track and holds 24.
    EXPECT_EQ(After(2), ".Nod ");
    EXPECT_NEAR(Nod(), 24, 0.1);
    State.Set(0, "Nod", false);  // starts anew
    // The same animation counts as a new entry. The old one ends, and 0.25 s of the new one give
    // 24 * 0.25 = 6.
    EXPECT_EQ(After(0.25), "-Nod +Nod ");
    EXPECT_NEAR(Nod(), 6, 0.1);
    State.Clear(0);
    EXPECT_EQ(After(0.25), "-Nod ");
    EXPECT_NEAR(Nod(), 6, 0.1);  // nothing moves it
    EXPECT_EQ(State.Current(0), nullptr);
    // Clearing left the number where it was. An empty animation, mixed in over 0 s, leads back to
    // the pose stand, where nod is 0.
    State.SetEmpty(0, 0);
    After(0.05);
    EXPECT_EQ(Nod(), 0);
}

// In 1.25 s a loop of 0.5 s comes round twice, at 0.5 and at 1. Replaced in its third round, it
// ends without completing.
TEST_F(TracksTest, ALoopCompletesEachTimeAndAReplacedOneOnlyEnds) {
    State.Set(0, "Nods", true);
    EXPECT_EQ(After(1.25), "+Nods .Nods .Nods ");
    State.Set(0, "Nod", false);
    EXPECT_EQ(After(0.25), "-Nods +Nod ");
}

// The delay given to Add counts from the start of the entry before it, not from the call.
TEST_F(TracksTest, TheNextOneWaitsFromTheStartOfTheOneBefore) {
    const auto first = State.Set(0, "Nod", false);
    // Moves the end from 1 s to 1.5 s, and completion moves with it: nothing has been told at 1.4
    // s, although the last key was passed at 1 s.
    first->AnimationEnd += 0.5f;  // the last pose is held
    State.Add(0, "Nods", true, first->AnimationEnd);
    EXPECT_EQ(After(1.4), "+Nod !now ");
    EXPECT_NEAR(Nod(), 24, 0.1);
    EXPECT_EQ(After(0.2), ".Nod -Nod +Nods ");
    // Nods has been playing for about 0.1 s, which is more than the delay of 0.05 s, so the change
    // comes with the next update.
    State.Add(0, "Nod", false, 0.05f);  // that is over already
    EXPECT_EQ(After(0.1), "-Nods +Nod ");
    // On an empty track there is nothing to wait for, and the delay of 5 s does not count.
    State.Add(1, "Blink", true, 5);  // nothing is before it
    EXPECT_EQ(After(0.1), "+Blink ");
}

// Blink has no key for nod, so track 1 leaves the 50 of track 0 alone and sets only the eyes.
// Their looks are numbers: 0 for the one in stand, 1 for shut.
TEST_F(TracksTest, HigherTracksMoveOnlyWhatTheyMention) {
    State.Set(0, "Nods", true);
    State.Set(1, "Blink", true);
    After(0.1);
    EXPECT_EQ(Nod(), 50);
    EXPECT_EQ(State.Pose().Looks.front(), 1);
    // Track 0 still plays, and eyes, which it does not mention, goes back to its look in stand.
    State.Clear(1);
    After(0.1);
    EXPECT_EQ(State.Pose().Looks.front(), 0);
}

// The track is changed while the state is in the middle of telling about it. The end of the old
// entry and the start of the new one must still come after the completion, in that order.
TEST_F(TracksTest, AListenerMaySetTheNextAnimation) {
    State.Set(0, "Nod", false)->Completed.Add([&](TrackEntry&) { State.Set(0, "Nods", true); });
    EXPECT_EQ(After(1.1), "+Nod !now .Nod -Nod +Nods ");
}

TEST_F(TracksTest, TheNextAnimationTakesOverSoftly) {
    State.DefaultMix = 0.2f;
    State.Set(0, "Nods", true);
    After(0.05);
    EXPECT_EQ(Nod(), 50);  // there was nothing before
    State.Set(0, "Nod", false);
    After(0.1);
    // Alone, Nod would be at 24 * 0.1 = 2.4 here. A number above 10 means that the 50 of Nods
    // still has its share.
    EXPECT_GT(Nod(), 10);
    // At 0.25 s the mix of 0.2 s is over, and only 24 * 0.25 = 6 is left.
    After(0.15);
    EXPECT_NEAR(Nod(), 6, 0.1);
}

// ---- Files ----

TEST(FigureFiles, WhatIsWrongIsTold) {
    // Each file has one mistake and the exact words it must be refused with. The third one has all
    // its names right, but its keys stand at 3 and then at 1. A bone may only hang on one that was
    // named before it.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Slots": {"hat": {"On": "head"}}, "Poses": {"stand": {}}})", "the slot hat is on no bone"},
        {R"({"Poses": {"stand": {}}, "Animations": {"Hop": {"Frames": 4, "Keys": [{"At": 0, "air": 1}]}}})",
         "Hop: there is no channel \"air\""},
        {R"({"Poses": {"stand": {"air": 0}}, "Animations": {"Hop": {"Frames": 4, "Keys": [{"At": 3, "air": 1}, {"At": 1, "air": 1}]}}})",
         "Hop: the keys are not in the order of their frames"},
        {R"({"Poses": {"stand": {}}, "Animations": {"Hop": {"Frames": 4, "Keys": [{"At": 0, "Pose": "stand leap"}]}}})",
         "Hop: there is no pose \"leap\""},
        {R"({"Bones": {"head": {"On": "neck"}}})", "there is no bone \"neck\" yet"},
        {R"({"Limbs": {"tail": {"At": [0, 1]}}})", "the limb tail is on no bone"},
        {R"({"Bones": {"head": {"Turn": "nod"}}})", "the pose \"stand\" lacks \"nod\""}};
    // The try is the body of the loop, so a refused file ends its own round and the next case
    // still runs.
    for (const auto& [file, problem] : cases) try {
            SkeletonData data(file);
            // Comes this far only if the constructor accepted the file.
            ADD_FAILURE() << problem;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), problem);
        }
}

// ---- Bones ----

// While a foot is down, the floor passes under it as fast as it goes back.
TEST(FigureBones, FeetThatStandDoNotSlide) {
    // Adds the way walked to the place of the right foot. While the foot is down, the sum must
    // stay the same; if it drifts, the stride does not fit the movement of the legs.
    const auto data = SkeletonData::Find("Human");
    for (const char* build : {"", "tall", "heavy", "small"})
        for (const char* name : {"Walking", "Running"}) {
            Skeleton skeleton(data);
            AnimationState state(data);
            // Both need the build: the skeleton for its limbs and the state for the poses.
            skeleton.SetBuild(build), state.SetBuild(build);
            const float duration = state.Set(0, name, true)->Duration;
            const float speed = skeleton.Stride(*data->FindAnimation(name));
            const int height = data->Channels().FindNumber("foot_R.1"), pitch = data->Channels().FindNumber("foot_R.2");
            std::optional<float> start;
            int stood = 0;
            // Covers two rounds in slices of 0.01 s. The state runs one slice ahead of time, which
            // shifts each x by the same amount and so does not show in the comparison.
            for (float time = 0; time < 2 * duration; time += 0.01f) {
                state.Update(0.01f);
                skeleton.Place(state.Pose(), 0, {});
                // The foot counts as down while its height channel is at 0, apart from rounding.
                const bool stands = std::abs(state.Pose().Numbers[height]) < 1e-3f;
                // It rolls over its heel and its toe.
                const Frame foot = *skeleton.FindFrame("foot_R");
                // The end of the foot that touches the floor: the toe at 1.5 or the heel at -1.05,
                // by the sign of the pitch.
                const float roll = state.Pose().Numbers[pitch] > 0 ? 1.5f : -1.05f;
                // Takes the point of contact and goes back from it by its distance along the foot,
                // so that changing from heel to toe makes no jump. The length of Right allows for
                // builds with larger or smaller feet. The last term is the way walked.
                const float x = foot.Place({roll, -1.05f}).x - roll * glm::length(foot.Right) + speed * time;
                // Each time the foot is lifted, the next step gets a new place to be measured
                // from.
                if (!stands) start.reset();
                else if (!start) start = x;
                if (!start) continue;
                EXPECT_NEAR(x, *start, 0.15f) << name << " " << build << " at " << time;
                ++stood;
            }
            // If the foot were never found on the floor, the loop above would have checked
            // nothing.
            EXPECT_GT(stood, 10) << name << " " << build;
        }
}

// Limbs differ in length from build to build, so the same angles would bring the hand to different
// places. It must come within 1.2 of the temple in all four.
TEST(FigureBones, AHandHoldsWhatItsAnimationNamesInEveryBuild) {
    const auto data = SkeletonData::Find("Human");
    for (const char* build : {"", "tall", "heavy", "small"}) {
        Skeleton skeleton(data);
        AnimationState state(data);
        skeleton.SetBuild(build), state.SetBuild(build);
        state.Set(0, "Salute_hold", true);
        state.Update(0.1f);
        skeleton.Place(state.Pose(), 0, {});
        EXPECT_LT(glm::distance(skeleton.FindFrame("hand_L")->Point, skeleton.FindFrame("temple")->Point), 1.2f)
            << build;
    }
}

// ---- What is worn ----

class DressTest : public testing::Test {
protected:
    // Packs until all parts are there, waiting after each try for the drawing that is still under
    // way, and only then draws. Tests that care about the time in between call the skeleton's own
    // Draw.
    const Skeleton::Shapes& Draw() {
        while (!skeleton.IsPacked(4)) skeleton.Pack(4), Drawing::WaitForAll();
        return skeleton.Draw(Matrix4(1), ~0u);
    }
    // Makes a part by hand, with the region as its name, without going through a skin.
    std::shared_ptr<Attachment> Part(const char* set, const char* region) {
        return std::make_shared<Attachment>(Attachment{region, FigureAtlas::Find(set), region});
    }
    int Slot(const char* name) { return skeleton.Data().FindSlot(name); }

    // Declared before the skeleton, so it is there first and goes last.
    TestWorld world;
    Skeleton skeleton{SkeletonData::Find("Human")};
};

// Entries are found by slot and name together, and a skeleton takes over a skin at the moment it
// is set.
TEST_F(DressTest, ASkinIsAMapFromSlotsAndNames) {
    EXPECT_TRUE(Draw().Indices.empty());
    const auto skin = std::make_shared<Skin>("Equips");
    skin->Set(Slot("hair"), "hair", Part("SilverBun", "SilverBun"));
    // A second entry for the same slot under another name. The slot goes on showing the one that
    // bears its own name.
    skin->Set(Slot("hair"), "wig", Part("SilverBun", "SilverBun"));
    // A slot that the figure does not have must do no harm to the others.
    skin->Set(Slot("nowhere"), "nowhere", Part("SilverBun", "SilverBun"));
    skeleton.SetSkin(skin);
    EXPECT_EQ(skeleton.AttachmentOf(Slot("hair")), skin->Find(Slot("hair"), "hair"));
    // The count of indices stands for how much is drawn, here the hair alone.
    const size_t hair = Draw().Indices.size();
    EXPECT_GT(hair, 0u);
    skin->Add(*skeleton.Data().FindSkin("Default"));
    EXPECT_EQ(Draw().Indices.size(), hair);  // not before it is set again
    skeleton.SetSkin(skin);
    EXPECT_GT(Draw().Indices.size(), hair);
    // The default skin has nothing for this slot, so once the entry is removed and the skin set
    // again, the slot is empty.
    skin->Remove(Slot("hair"), "hair");
    skeleton.SetSkin(skin);
    EXPECT_EQ(skeleton.AttachmentOf(Slot("hair")), nullptr);

    // What nobody wears has a name with a space, and an empty hand shows nothing.
    skeleton.SetSkin(nullptr);
    // This part exists in its atlas, yet nothing of it is drawn, while the holder of the clothes
    // below is.
    skeleton.SetAttachment(Slot("weapon"), Part("HumanParts", "weapon holder"));
    EXPECT_TRUE(skeleton.AttachmentOf(Slot("weapon"))->Atlas->Has("weapon holder"));
    EXPECT_TRUE(Draw().Indices.empty());
    skeleton.SetAttachment(Slot("clothes"), Part("HumanParts", "clothes holder"));
    EXPECT_FALSE(Draw().Indices.empty());

    EXPECT_TRUE(FigureAtlas::Find("SilverBun")->Has("SilverBun"));
    // The whole name has to fit; the beginning of one is not enough.
    EXPECT_FALSE(FigureAtlas::Find("SilverBun")->Has("Silver"));
    EXPECT_EQ(FigureAtlas::Find("NoSuchSet"), nullptr);
    // Everything above, the unknown slot and the unknown set included, may leave one message in
    // all.
    EXPECT_EQ(world.Log().size(), 1u);
}

// Red skin turned by a third of the circle is green; a brightness above 1 counts too.
TEST_F(DressTest, SlotColoursAreHueSaturationAndBrightness) {
    skeleton.SetAttachment(Slot("body"), Part("HumanParts", "Body"));
    // Draws the body and reads the pixel in the middle of its part of the texture. The mean of all
    // texture coordinates gives the place between 0 and 1, and the size of the texture turns it
    // into a pixel of 4 bytes.
    const auto middle = [&] {
        const Skeleton::Shapes& shapes = Draw();
        Vector2 uv(0);
        for (const Vertex& vertex : shapes.Vertices) uv += vertex.Uv / static_cast<float>(shapes.Vertices.size());
        const glm::ivec2 pixel(uv * Vector2(shapes.Texture->Width, shapes.Texture->Height));
        const uint8_t* rgb =
            &shapes.Texture->Pixels[(static_cast<size_t>(pixel.y) * shapes.Texture->Width + pixel.x) * 4];
        return glm::ivec3(rgb[0], rgb[1], rgb[2]);
    };
    const glm::ivec3 plain = middle();
    EXPECT_GT(plain.r, plain.g);
    skeleton.SetSlotColor(Slot("body"), {1.0f / 3, 1, 1, 1});
    EXPECT_GT(middle().g, middle().r);
    // Without saturation the colour is grey, so red and blue agree apart from rounding. A hue of 1
    // is a full turn, the same as 0.
    skeleton.SetSlotColor(Slot("body"), {1, 0, 1, 1});
    EXPECT_NEAR(middle().r, middle().b, 1);
    // Only the brightness is changed, so green grows by a tenth; the 1.5 allows for rounding to
    // whole steps.
    skeleton.SetSlotColor(Slot("body"), {0, 1, 1.1f, 1});
    EXPECT_NEAR(middle().g, plain.g * 1.1f, 1.5f);
    // The colour is reset, and the body is put on anew. The pixel must then be exactly the first
    // one again, which shows that colouring did not touch the original.
    skeleton.SetSlotsToSetupPose();
    skeleton.SetAttachment(Slot("body"), Part("HumanParts", "Body"));
    EXPECT_EQ(middle(), plain);
}

TEST_F(DressTest, WhoChangesClothesIsSeenMeanwhile) {
    skeleton.SetAttachment(Slot("body"), Part("HumanParts", "Body"));
    EXPECT_FALSE(Draw().Indices.empty());
    skeleton.SetAttachment(Slot("body"), Part("CrabBody", "CrabBody"));  // which has yet to be drawn
    EXPECT_FALSE(skeleton.IsPacked(4));
    // Starts the packing without waiting for it. The next line must still get something to draw,
    // or a figure would vanish for some frames whenever it changes.
    skeleton.Pack(4);
    EXPECT_FALSE(skeleton.Draw(Matrix4(1), ~0u).Indices.empty());
}

// Follows a queue of requests, where each letter stands for one that was carried out. A frame does
// the one whose turn it is and the urgent ones.
TEST(SkinOptimiser, EveryFrameHasATurnAndThoseInAHurryComeFirst) {
    TestWorld world;
    // With no time to spare, a frame takes no second request from the queue, so the order can be
    // read frame by frame.
    CharacterSkinOptimiserController::LongestTime = 0;
    std::vector<std::shared_ptr<Skeleton>> people;
    for (int i = 0; i < 5; ++i) people.push_back(std::make_shared<Skeleton>(SkeletonData::Find("Human")));
    std::string packed;
    // The name is captured by value, since the callback runs in a later step, when this parameter
    // is gone; packed is still there then.
    const auto ask = [&](int who, char name, bool isInAHurry = false) {
        CharacterSkinOptimiserController::Instance().OptimiseCharacterSkin(
            {people[who], 4, [&, name] { packed += name; }, isInAHurry});
    };
    ask(0, 'a');
    world.Steps(2);
    packed.clear();
    ask(0, 'a');  // has this frame's turn
    ask(1, 'b');
    ask(2, 'c');
    ask(1, 'B');  // in place of its first one
    ask(3, 'd');
    ask(4, 'e', true);
    // The queue must not keep a skeleton alive. Its request falls away without using up a frame,
    // so c never shows and d follows right after B.
    people[2] = nullptr;
    // Frame by frame: a by its turn together with the urgent e, then B in the place of b, then d,
    // then nothing.
    for (const char* const soFar : {"ae", "aeB", "aeBd", "aeBd"}) {
        world.Steps(1);
        EXPECT_EQ(packed, soFar);
    }
}

// ---- In the world ----

class FigureStageTest : public testing::Test {
protected:
    // The world is declared first, because the camera and the figure are made in it before this
    // body runs.
    FigureStageTest() {
        Canvas::SetScreen({400, 400});
        camera.Object().SetPosition({0, 10, -40});
    }
    TestWorld world;
    Camera& camera = Object::Create("Camera").Add<Camera>();
    SkeletonRenderer& figure = Object::Create("Figure").Add<SkeletonRenderer>();
};

// Figures with the same material and texture page go into one batch; a figure with materials of
// its own needs one for each of them.
TEST_F(FigureStageTest, FiguresShareABatchUntilOneHasItsOwnMaterial) {
    SkeletonRenderer& second = Object::Create("Second").Add<SkeletonRenderer>();
    Dress(second.Skeleton(), Captain);
    // Each count lets a step pass first, so that listeners have been called and the figures are up
    // to date.
    const auto batches = [&] {
        world.Steps(1);
        return StagePainter::Draw(camera).Batches.size();
    };
    // Two rounds of drawing and waiting, so that the parts of both figures are ready before
    // anything is counted.
    for (int i = 0; i < 2; ++i) batches(), Drawing::WaitForAll();
    // The first one may have had the last place on a page that other tests have filled. Anew, it lies beside the
    // second.
    if (batches() > 1) figure.Skeleton().SetSlotsToSetupPose();
    EXPECT_EQ(batches(), 1u);
    // As soon as a figure has moved, its materials may be replaced.
    const auto own = std::make_shared<Material>(), outline = std::make_shared<Material>();
    figure.MeshUpdated.Add([&] { figure.SetMaterials({outline, own}); });
    // Two materials make two batches for the first figure, and the second still has its own: 3.
    // Without the second, 2 are left.
    EXPECT_EQ(batches(), 3u);
    second.SetEnabled(false);
    EXPECT_EQ(batches(), 2u);
}

// The missing file is asked for again with each frame, but the log may hear of it only once.
TEST_F(FigureStageTest, AFigureWithoutItsFileIsMissedOnce) {
    Template::Parse(R"({"Name": "Nobody", "SkeletonRenderer": {"Figure": "Nobody"}})", "test")->Instantiate();
    for (int i = 0; i < 3; ++i) world.Steps(1), StagePainter::Draw(camera);
    EXPECT_EQ(world.Log().size(), 1u);
}

// The listener changes the figure while its animation state is still telling of the start. The
// telling must come through this, and afterwards nothing plays on track 0.
TEST_F(FigureStageTest, WhoHearsOfAnAnimationMayChooseAnotherFigure) {
    int told = 0;
    figure.AnimationState().Started.Add([&](TrackEntry&) { ++told; });
    figure.AnimationState().Set(0, "Repairing_Hammer", true)->Started.Add([&](TrackEntry&) {
        figure.SetFigure("Human", "");
    });
    world.Steps(1);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(figure.AnimationState().Current(0), nullptr);
}

// Checks the follower against the figure's own place: the figure stands at x = 100, and the hand
// is more than 2 to the right of it.
TEST_F(FigureStageTest, ThingsFollowABone) {
    BoneFollower& follower = Object::Create("Touch").Add<BoneFollower>();
    follower.Renderer = &figure;
    follower.SetBone("hand_L");
    figure.Object().SetPosition({100, 0, 0});
    figure.AnimationState().Set(0, "Repairing_Hammer", true);
    world.Steps(1);
    const Vector3 right = follower.Object().WorldPosition();
    EXPECT_GT(right.x, 102);
    // Mirrored about the figure, a hand at 103 would come to 97, which is 200 - 103. The step of
    // no time updates the places without moving the animation on, so the height stays the same.
    figure.Skeleton().ScaleX = -1;
    world.Steps(1, 0);
    EXPECT_NEAR(follower.Object().WorldPosition().x, 200 - right.x, 1e-3f);
    EXPECT_NEAR(follower.Object().WorldPosition().y, right.y, 1e-3f);
    const Box bounds = figure.WorldBounds();
    EXPECT_TRUE(bounds.Min.x < 100 && bounds.Max.x > 100 && bounds.Min.y <= 0 && bounds.Max.y > 18);
}

// ---- Pictures ----

// A strip of film for each movement: build/pictures/figure-NAME.png.
class FigureStrips : public ScreenTest {
protected:
    // A part, animation or file that is missing leaves a message, and this turns it into a failure
    // of the strip.
    ~FigureStrips() override { EXPECT_EQ(world.Log(), std::vector<std::string>()); }

    // One movement as it is to be shown: two rows of six moments, by one figure in one build and
    // one set of clothes.
    struct Shot {
        std::string Animation, Build;
        std::vector<float> Frames;  // twelve
        std::string Figure = "Human";
        Clothes Worn = Captain;
    };
    // The size of one picture of the strip in units of the world, and the frames per second that
    // the numbers in the files count in.
    static constexpr float Wide = 26, High = 34, Rate = 24;
    static constexpr int Run = 30;  // frames before the moment, so that hair and cloth have their way

    // The keys, where the movement turns, and what lies between those that are far apart.
    static std::vector<float> TellingFrames(const AnimationRow& row) {
        // A set keeps the frames in order and drops duplicates. There must be a key before the
        // end, since the halving below starts from one.
        std::set<float> frames;
        for (const PoseRow& key : row.Keys) frames.insert(key.Get("At").Numbers.front());
        // The end is not shown itself; it only closes the last gap.
        frames.erase(row.Frames);
        // Finds the frame with the widest gap after it, or else the one with the narrowest, and
        // returns it with that gap. The narrowest search passes over the first frame, so the
        // beginning is never dropped.
        const auto widest = [&](bool most) {
            auto best = frames.begin();
            float width = most ? 0 : INFINITY;
            for (auto at = frames.begin(); at != frames.end(); ++at) {
                const float next = std::next(at) == frames.end() ? row.Frames : *std::next(at), gap = next - *at;
                if (most ? gap > width : gap < width && at != frames.begin()) best = at, width = gap;
            }
            return std::pair(best, width);
        };
        while (frames.size() > 12) frames.erase(widest(false).first);
        // Halves the widest gap until there are twelve. From a single key at 0 of 24 frames come
        // 12, then 6, then 18, and so on; of equal gaps the first is taken.
        while (frames.size() < 12) {
            const auto [at, width] = widest(true);
            frames.insert(*at + width / 2);
        }
        return {frames.begin(), frames.end()};
    }

    // Sets up one figure so that, after Run frames of time and movement, it is exactly at the
    // wanted frame and place.
    void Put(const Shot& shot, float frame, float x, float y) {
        Object& object = Object::Create("Figure");
        SkeletonRenderer& figure = object.Add<SkeletonRenderer>();
        figure.SetFigure(shot.Figure, shot.Build);
        // A copy, so that the weapon fitting the movement can be added to the clothes.
        Clothes worn = shot.Worn;
        for (const auto& weapon : WeaponFor(shot.Animation)) worn.push_back(weapon);
        Dress(figure.Skeleton(), worn);
        const Animation& animation = *figure.Skeleton().Data().FindAnimation(shot.Animation);
        const auto entry = figure.AnimationState().Set(0, shot.Animation, animation.Movement->IsLoop);
        // Whole rounds put before the start of a loop, so that going back in time does not lead
        // below 0.
        const float rounds = entry->Loop ? std::ceil(Run / Rate / entry->Duration) : 0;
        // The frame is taken as a share of the animation, because a build may play it at another
        // length. With a length of 1 s and frame 6 there are 2 rounds: (2 + 0.25) * 1 - 30 / 24 =
        // 1, and 1.25 s later it stands at 2.25, a quarter into a round. Without a loop the time
        // starts below 0.
        entry->Time = (rounds + frame / Rate / animation.Duration) * entry->Duration - Run / Rate;
        const float step = figure.Skeleton().Stride(animation) / Rate;
        // Starts 30 steps further left and arrives at x when the picture is taken.
        object.SetPosition({x - step * Run, y, 0});
        moving.emplace_back(&object, step);
    }

    // Lays out twelve moments for each shot, lets them all run up to their frame together and
    // saves one picture. Afterwards it clears the world, so that it can be called again in the
    // same test.
    void SaveStrip(const std::string& name, const std::vector<Shot>& shots) {
        static const uint8_t white[] = {255, 255, 255, 255};
        const float width = Wide * 6, height = High * 2 * static_cast<float>(shots.size());
        // Number 7 of a single shot is the second in the lower row: x = 1.45 * 26 = 37.7 and y =
        // 68 - 34 * 2 + 3 = 3.
        for (size_t i = 0; i < shots.size() * 12; ++i) {
            const float x = (static_cast<float>(i % 6) + 0.45f) * Wide,
                        y = height - High * static_cast<float>(i / 6 + 1) + 3;
            Put(shots[i / 12], shots[i / 12].Frames[i % 12], x, y);
            // One floor for each row of six is enough, as it runs the whole width.
            if (i % 6) continue;
            SpriteRenderer& floor = Object::Create("Floor").Add<SpriteRenderer>();
            floor.SetSprite(Pictures::FromPixels("white", 1, 1, white));
            floor.SetSize({width, 0.15f});
            floor.SetColor(*Color::Parse("Rail"));
            floor.Object().SetPosition({width / 2, y, 0});
        }
        Camera& camera = Object::Create("Camera").Add<Camera>();
        // Without perspective, the figures at the edges look the same as those in the middle. The
        // size is half the height that is seen.
        camera.IsOrthographic = true;
        camera.OrthographicSize = height / 2;
        camera.Object().SetPosition({width / 2, height / 2, -10});
        Canvas::SetScreen({1560, 1560 * height / width});
        // Moves each figure by its stride and then lets one frame pass, so that hair and cloth
        // feel the movement. Drawing and waiting in each round gets the parts ready before the
        // picture.
        for (int frame = 0; frame < Run; ++frame) {
            for (const auto& [object, step] : moving)
                object->SetPosition(object->Placement().Position + Vector3(step, 0, 0));
            world.Step(1 / Rate);
            StagePainter::Draw(camera);
            Drawing::WaitForAll();
        }
        world.TimeScale = 0;  // the moment stands still for its picture
        SavePicture("figure-" + name, 1560, static_cast<int>(1560 * height / width));
        world.TimeScale = 1;
        world.Clear();
        // These handles belong to objects that were just cleared away.
        moving.clear();
        world.Step(0);
    }
    // Who walks, and how far in each frame; filled by Put and used up by SaveStrip.
    std::vector<std::pair<Handle<Object>, float>> moving;
};

// The list of movements comes from the figure's file, so a new one gets its strip without a change
// here. The path is relative and needs the right working directory.
TEST_F(FigureStrips, EveryMovementHasItsStrip) {
    FigureFile file;
    Core::ReadJson(Core::ReadFile("content/figures/Human.json"), file);
    for (const auto& [name, row] : file.Animations) SaveStrip(name, {{name, "", TellingFrames(row)}});
    // Frames of the plain build serve for all builds, because Put turns them into shares of the
    // duration.
    const std::vector<float> frames = TellingFrames(file.Animations.At("Walking"));
    std::vector<Shot> builds;
    for (const auto& [name, build] : file.Builds) builds.push_back({"Walking", name, frames});
    SaveStrip("builds", builds);
}

// Shows four common movements for other figures and builds, each with its own parts.
TEST_F(FigureStrips, OtherKindsMoveInTheirOwnWay) {
    FigureFile human;
    Core::ReadJson(Core::ReadFile("content/figures/Human.json"), human);
    const struct {
        const char *Figure, *Build;
        Clothes Worn;
    } kinds[] = {{"Worm", "", {{"head", "ReedHead"}, {"", "ReedBody"}, {"", "ReedMantle"}, {"", "ReedSkirt"}}},
                 {"Special", "", {{"head", "CatHead"}, {"", "CatBody"}, {"", "CatLegs"}}},
                 {"Critter", "", {{"head", "OtterHead"}, {"", "OtterBody"}, {"", "OtterLegs"}}},
                 {"Critter", "", {{"head", "CrabHead"}, {"", "CrabBody"}, {"", "CrabLegs"}}},
                 {"Human",
                  "bighead",
                  {{"head", "MoonHead"}, {"", "MoonBody"}, {"", "MoonLegs"}, {"", "GrayRobe"}, {"", "LongHem"}}},
                 {"Human", "robot", {{"head", "KettleHead"}, {"", "BoilerBody"}, {"", "TinLegs"}}}};
    for (const auto& [figure, build, worn] : kinds) {
        FigureFile file;
        Core::ReadJson(Core::ReadFile(std::string("content/figures/") + figure + ".json"), file);
        std::vector<Shot> shots;
        for (const char* name : {"Idle_Stand", "Walking", "Salute", "Dead"}) {
            // A figure without a movement of its own in its file gets the frames of the human one.
            const AnimationRow* const own = file.Animations.Find(name);
            shots.push_back({name, build, TellingFrames(own ? *own : human.Animations.At(name)), figure, worn});
        }
        // The strip is named after the first set worn, which therefore must differ from kind to
        // kind; the figure's name would not do, as Critter comes twice.
        SaveStrip(worn.front().second, shots);
    }
}

TEST_F(FigureStrips, PeopleStandInTheLightOfTheirRoom) {
    Object& rooms = Template::Parse(R"({"Name": "Rooms", "Children": [
        {"Use": "Stage/Room", "Name": "Boiler", "Picture": "RoomBoiler2"},
        {"Use": "Stage/Room", "Name": "Bunks", "Picture": "RoomBunkRoom2", "Position": [75, 0, 0]},
        {"Name": "1", "Position": [22, -48.2, 1], "SkeletonRenderer": {"Order": 17, "Animation": "Repairing_Hammer"}},
        {"Name": "2", "Position": [46, -48.2, 1], "SkeletonRenderer": {"Order": 17, "Animation": "Walking"}},
        {"Name": "3", "Position": [100, -48.2, 1], "SkeletonRenderer": {"Order": 17, "Animation": "Salute_hold"}}]})",
                                    "rooms")
                        ->Instantiate();
    for (const Handle<SkeletonRenderer>& figure : rooms.GetAllInChildren<SkeletonRenderer>())
        Dress(figure->Skeleton(), Captain);
    Camera& camera = Object::Create("Camera").Add<Camera>();
    camera.Object().SetPosition({62, -25, -60});
    // The same file is written three times. Parts that were not yet drawn in the first picture are
    // there in the last one, which stays.
    for (int i = 0; i < 3; ++i) {
        SavePicture("figure-rooms", 1600, 800);
        Drawing::WaitForAll();
    }
}

// Colours as the game gives them: hue, saturation and brightness.
void Colour(Skeleton& skeleton, std::initializer_list<const char*> slots, float hue, float saturation,
            float brightness) {
    // The slot wants the turn the other way round: a hue of 0.9 becomes 0.1, and 1 becomes 0,
    // which is no turn at all.
    for (const char* slot : slots)
        skeleton.SetSlotColor(skeleton.Data().FindSlot(slot), {1 - hue, saturation, brightness, 1});
}

// Four people in four builds and movements, this time as graphics of a canvas.
TEST_F(FigureStrips, PeopleOfAllBuildsStandOnACanvas) {
    Object& row = Show(R"({"Name": "Row", "At": "Fill", "Children": [
        {"Name": "1", "At": "LeftCenter", "Position": [0, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Running", "Height": 28}},
        {"Name": "2", "At": "LeftCenter", "Position": [480, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Salute_hold", "Build": "tall", "Height": 28}},
        {"Name": "3", "At": "LeftCenter", "Position": [960, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Idle_Stand", "Build": "heavy", "Height": 28}},
        {"Name": "4", "At": "LeftCenter", "Position": [1400, 0, 0], "Size": [480, 900], "SkeletonGraphic": {"Animation": "Victory", "Build": "small", "Height": 28}}]})");
    // Hue, saturation and brightness for each person, in the order of the row. These two lists and
    // the clothes below need an entry for each child.
    static constexpr Vector3 skins[] = {{1, 1.5f, 0.6f}, {1, 0.75f, 1.12f}, {1, 1.6f, 0.42f}, {0.6f, 0.9f, 0.9f}},
                             hairs[] = {{1, 0.6f, 0.25f}, {0.96f, 1.2f, 0.8f}, {1, 0.1f, 0.9f}, {0.9f, 0.9f, 1.1f}};
    const Clothes others[] = {Captain,
                              {{"hair", "SeaBraid"},
                               {"eyes", "Spectacles"},
                               {"", "ChartCoat"},
                               {"", "PressedTrousers"},
                               {"", "QuietShoes"},
                               {"drone", "RangeFinder"}},
                              {{"hair", "ShortCrop"},
                               {"mouth", "FullBeard"},
                               {"headdress", "CookHat"},
                               {"", "CookApron"},
                               {"", "CanvasTrousers"},
                               {"", "DeckBoots"},
                               {"weapon", "SoupLadle"}},
                              {{"hair", "StormCurls"},
                               {"headdress", "WoolCap"},
                               {"", "DeckJumper"},
                               {"", "RopeBeltBreeches"},
                               {"", "DeckBoots"},
                               {"pet", "BilgeDuck"}}};
    for (size_t i = 0; i < row.Children().size(); ++i) {
        Skeleton& skeleton = row.Children()[i]->Get<SkeletonGraphic>()->Skeleton();
        Dress(skeleton, others[i]);
        // Face and hands are separate slots and need the same colour to pass for one skin.
        Colour(skeleton, {"head", "hand_L", "hand_R"}, skins[i].x, skins[i].y, skins[i].z);
        Colour(skeleton, {"hair"}, hairs[i].x, hairs[i].y, hairs[i].z);
    }
    // As with the rooms, the last of the three pictures is the one with all parts in it.
    for (int i = 0; i < 3; ++i) {
        SavePicture("figure-canvas", 1920, 1080);
        Drawing::WaitForAll();
    }
}

}  // namespace
}  // namespace Engine
