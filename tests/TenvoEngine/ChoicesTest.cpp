#include "Engine/ScreenTest.h"
#include "TenvoEngine/Widgets/DropDowns.h"
#include "TenvoEngine/Widgets/ValueAdjust.h"

namespace TenvoEngine {

using Engine::Label;
using Kind = Engine::InputEvent::Kind;

struct ChoicesTest : Engine::ScreenTest {
    std::string TextOf(std::string_view name) { return std::string(canvas->Find(name)->Get<Label>()->Text()); }
    void Picture(const std::string& name) {
        canvas->Get<Engine::Canvas>()->ReferenceHeight = 480;
        SavePicture(name, 720, 480);
        EXPECT_EQ(FaultsOf(*canvas), "");
    }
};

TEST_F(ChoicesTest, ADropDownTellsOfChangesAndCloses) {
    Show(R"({"Name":"Form","Size":[300,400],"Mask":{},"Children":[
        {"Use":"Common/DropDown","Name":"Server","At":"TopCenter","Position":[0,-20],"Text":"Choose a harbour","Items":[
            {"ItemName":"Quay"},{"ItemName":"Lighthouse","Image":"icons/lamp"},{"ItemName":"Wreck","IsDisabled":true},
            {"ItemName":"The far end of the long pier, behind the kettles"}]}]})");
    auto& server = *canvas->Find("Server")->Get<DropDownListEx>();
    std::vector<int> told;
    server.OnSelectionChanged.Add([&](int index) { told.push_back(index); });
    const auto choose = [&](std::string_view text) {
        Tap("Server");
        world.Steps(2);
        for (const auto& label : canvas->GetAllInChildren<Label>())
            if (label->Text() == text && label->Object().GetInParents<DropdownScrollListCell>())
                return Tap(ScreenBounds(label->Object()).Center());
        ADD_FAILURE() << text;
    };
    choose("Lighthouse"), choose("Lighthouse");
    EXPECT_EQ(TextOf("Server/Text"), "Lighthouse");
    choose("Wreck");
    EXPECT_TRUE(server.flyout->IsOpen());
    Picture("drop-down");
    Tap({5, 5});
    EXPECT_FALSE(server.flyout->IsOpen());
    server.Select(0), server.Select(9);
    EXPECT_EQ(server.SelectedItem()->ItemName, "Quay");
    EXPECT_EQ(told, (std::vector{1, 0}));

    Tap("Server");
    canvas->Find("Form")->Destroy();
    world.Steps(2);
    EXPECT_TRUE(canvas->Children().empty());
    EXPECT_TRUE(world.Log().empty());
}

TEST_F(ChoicesTest, OnASmallScreenTheListOpensWhereThereIsRoom) {
    std::string items;
    for (int i = 1; i <= 20; ++i) items += (i > 1 ? "," : "") + (R"({"ItemName":"Pier )" + std::to_string(i) + "\"}");
    Show(
        R"({"Use":"Common/DropDown","Name":"Pier","At":"BottomRight","Position":[-12,12],"ChoosesFirst":true,"Items":[)" +
        items + "]}");
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 360;
    Engine::Canvas::SetScreen({780, 360});
    world.Steps(1);
    Tap("Pier");
    world.Steps(2);
    SavePicture("drop-down-phone", 780, 360);
    EXPECT_EQ(FaultsOf(*canvas), "");
    const Engine::Rectangle list = Engine::ScreenBounds(*canvas->Find("Plate"));
    EXPECT_TRUE(Holds({0, 56, 780, 304}, list)) << list.Y << " " << list.Height;
    Drag(list.Center(), {0, 120});
    EXPECT_TRUE(canvas->Find("Flyout")->IsActive());  // a drag scrolls

    Engine::Object& owner = *canvas->Find("Pier");
    const Engine::Vector2 size = owner.Placement().Size;
    for (const float width : {700.0f, size.x}) owner.SetSize({width, size.y}), world.Steps(2);
    EXPECT_EQ(Engine::ScreenBounds(*canvas->Find("Plate")).Width, list.Width) << "as narrow as its owner again";
}

TEST_F(ChoicesTest, AHeldButtonStepsFasterAndFaster) {
    Show(R"({"Name":"Sheet","Size":[600,200],"StackLayout":{"Spacing":20,"IsVertical":true},"Children":[
        {"Use":"Common/Stepper","Name":"Amount"},{"Use":"Common/Stepper","Name":"Price","Mode":"UseCostUi","Currency":"Gas"}]})");
    auto& amount = *canvas->Find("Amount")->Get<ValueAdjustController>();
    amount.InitValueAdjustController(0, 1000, 10, 7, true);
    Tap("Amount/Minus");
    EXPECT_EQ(TextOf("Amount/Value"), "0/1000");
    int repeats = 0;
    amount.Changed.Add([&](int) { ++repeats; });
    Pointer(Kind::PointerDown, PlaceOf("Amount/Plus"));
    world.Steps(9);
    EXPECT_EQ(repeats, 0);
    while (repeats < 11 && world.Time() < 60) world.Step(0.01);
    EXPECT_EQ(amount.CurrentValue(), 5 * 10 + 5 * 11 + 12);
    Pointer(Kind::PointerUp, {5, 5});
    world.Steps(20);
    EXPECT_EQ(amount.CurrentValue(), 117);
    const auto finger = [&](Kind what, int which, std::string_view button) {
        Engine::Input::Feed({.What = what, .Pointer = which, .Place = PlaceOf(button)});
        world.Steps(1);
    };
    finger(Kind::PointerDown, 1, "Amount/Plus");
    finger(Kind::PointerDown, 2, "Amount/Minus");
    finger(Kind::PointerUp, 1, "Amount/Plus");
    const int before = amount.CurrentValue();
    world.Steps(20);
    EXPECT_LT(amount.CurrentValue(), before) << "the finger that stayed goes on";
    finger(Kind::PointerUp, 2, "Amount/Minus");

    auto& price = *canvas->Find("Price")->Get<ValueAdjustController>();
    price.InitValueAdjustController(100, 9000, 100, 1200, false);
    Tap("Price/Plus");
    EXPECT_EQ(TextOf("Price/Amount"), "1.3k");
    Picture("steppers");
}

}  // namespace TenvoEngine
