#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"

// Routines that others can end or replace: they are known by a text, by the object for which they run, or by both.
//
//     Schedule::Run({.Tag = "market-refresh", .Owner = &list, .IsSinglePerTag = true}, [] { return RefreshLater(3); });
//
// The routine is a static one whose parameters hold what it needs: captures would end with the lambda.
namespace Engine::Schedule {

struct Label {
    std::string Tag = {};
    Handle<Object> Owner = {};                              // it ends when that is destroyed,
    bool EndsWhenInactive = false;                          // or inactive, as seen before the routines of a frame run
    bool IsSinglePerTag = false, IsSinglePerOwner = false;  // those before it end
};

Routine Run(Label label, const std::function<Routine()>& begin);
Routine CallLater(double seconds, std::function<void()> call, Label label = {});

void End(std::string_view tag);
void EndOf(const Object& owner);
void EndOrphans();  // called by the world's frame

}  // namespace Engine::Schedule
