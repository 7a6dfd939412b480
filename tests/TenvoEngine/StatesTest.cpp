#include "Engine/ScreenTest.h"
#include "TenvoEngine/States/UIStateController.h"

namespace TenvoEngine {

using Engine::Color, Engine::Label, Engine::Object, Engine::Vector2;
using StatesTest = Engine::ScreenTest;

TEST_F(StatesTest, ChangeAWholeLookAtOnce) {
    Object& row = Show(R"({"Name":"Row","Size":[200,50],
        "MultiUIStateControllerEx":{"UIStates":[
            {"activeElements":[{"target":"Lock","active":true}],
             "graphicElements":[{"graphic":"Title","graphicColor":"Fog"}],
             "ComponentEnableElements":[{"target":"Row","component":"Image","enable":false}]},
            {"activeElements":[{"target":"Lock"}],
             "graphicElements":[{"graphic":"Title","graphicColor":"Coral"}],
             "textElements":[{"textComp":"Title","textDesc":"Open","color":"Lamp"}],
             "RectTransformAnchorsElements":[{"rectTransform":"Title","anchorMin":[0,0],"anchorMax":[0.5,1]}],
             "FontElements":[{"text":"Title","style":{"Size":14,"LeastSize":11,"Wrap":false}}],
             "layoutElements":[{"layout":"Title","m_MinWidth":0,"m_MinHeight":-1}],
             "LayoutElementElements":[{"layoutElement":"Title","minWidth":70.005,"minHeight":8,"flexibleWidth":2}]},
            {"multiUIStateElements":[{"StateController":"Row","stateIndex":0}]},
            {}]},
        "Image":{},"Children":[
        {"Name":"Lock","Size":[20,20],"Active":false,"Image":{}},
        {"Name":"Title","Size":[0,0],"Label":{"Text":"Closed"},"LayoutElement":{"MinWidth":70,"MinHeight":5}}]})");
    auto& states = *row.Get<MultiUIStateControllerEx>();
    const Object& lock = *row.Find("Lock");
    const Label& title = *row.Find("Title")->Get<Label>();
    const auto& layout = *title.Object().Get<Engine::LayoutElement>();
    EXPECT_FALSE(lock.IsActive());  // the template's own look stands until somebody asks

    states.UpdateUIState(0);
    EXPECT_TRUE(lock.IsActive());
    EXPECT_EQ(title.Color(), Color::Parse("Fog"));
    EXPECT_FALSE(row.Get<Engine::Image>()->IsEnabled());

    states.SwitchState();
    EXPECT_FALSE(lock.IsActive());
    EXPECT_EQ(title.Color(), Color::Parse("Lamp"));  // the later kind wins
    EXPECT_EQ(title.Object().Rectangle().Width, 100);
    EXPECT_EQ(title.Style(), (Engine::TextStyle{.Size = 14, .LeastSize = 11, .Wrap = false}));
    // A 0 changes nothing, and neither does what lies within the margin.
    EXPECT_EQ(std::tuple(layout.MinWidth, layout.MinHeight, layout.FlexibleWidth), std::tuple(70, 8, 2));

    row.Find("Lock")->SetActive(true);
    states.UpdateUIState(1);  // it is there already
    states.UpdateUIState(5);
    EXPECT_TRUE(lock.IsActive());
    EXPECT_EQ(states.CurrentStateIndex(), 1);
    states.UpdateUIState(1, true);
    EXPECT_FALSE(lock.IsActive());

    states.UpdateUIState(2);  // leads to state 0
    EXPECT_TRUE(lock.IsActive());
    states.UpdateUIState(3);
    states.SwitchState();
    EXPECT_EQ(states.CurrentStateIndex(), 0);
}

TEST_F(StatesTest, TakeOverWhatObjectsLookLikeNow) {
    Object& row = Show(R"({"Name":"Row","Size":[200,50],"Image":{"Color":"Hull"},
        "MultiUIStateControllerEx":{"targetObjects":["Row","Title"],
            "UIStates":[{"CanvasGroupElements":[{"canvasGroup":"Lock","Alpha":0.5}]}]},
        "Children":[{"Name":"Lock","CanvasGroup":{}},
                    {"Name":"Title","Label":{"Text":"Closed","Color":"Fog"},"LayoutElement":{"MinWidth":70}}]})");
    auto& states = *row.Get<MultiUIStateControllerEx>();
    Label& title = *row.Find("Title")->Get<Label>();
    states.SaveCurrentState();
    title.SetText("Open"), title.SetColor(*Color::Parse("Lamp"));
    title.Object().Get<Engine::LayoutElement>()->MinWidth = 9;
    title.Object().SetActive(false);
    states.UpdateCurrentState();
    EXPECT_EQ(title.Text(), "Closed");
    EXPECT_EQ(title.Color(), Color::Parse("Fog"));
    EXPECT_EQ(row.Get<Engine::Image>()->Color(), Color::Parse("Hull"));
    EXPECT_EQ(title.Object().Get<Engine::LayoutElement>()->MinWidth, 70);
    EXPECT_TRUE(title.Object().IsActive());
    EXPECT_EQ(row.Find("Lock")->Get<Engine::CanvasGroup>()->Alpha(), 0.5f);  // no target had one: it stays
}

TEST_F(StatesTest, OfTwoLooksTheOneAskedForLastIsKnown) {
    Object& tab = Show(R"({"Name":"Tab","Size":[100,50],"Label":{},"UIStateController":{
        "highlightStateElement":{"textElements":[{"textComp":"Tab","textDesc":"on"}]},
        "nonHighlightStateElement":{"textElements":[{"textComp":"Tab","textDesc":"off"}]}}})");
    auto& states = *tab.Get<UIStateController>();
    Label& text = *tab.Get<Label>();
    states.UpdateUIState(UIStateType::Highlight);
    EXPECT_EQ(text.Text(), "on");
    text.SetText("changed");
    states.UpdateUIState(UIStateType::Highlight);
    EXPECT_EQ(text.Text(), "changed");
    states.UpdateUIState(UIStateType::None);
    states.UpdateUIState(UIStateType::Highlight);
    EXPECT_EQ(text.Text(), "on");
    states.UpdateUIState(UIStateType::Normal);
    EXPECT_EQ(text.Text(), "off");
}

}  // namespace TenvoEngine
