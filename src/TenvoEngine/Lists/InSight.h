#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Routine.h"

namespace TenvoEngine {

std::vector<Engine::ScrollView*> ListsAround(const Engine::Object& element);  // that it moves with, or is

void BringIntoSight(const Engine::Object& element);  // scrolls them no further than it needs

// Once it has its new size.
Engine::Routine BringIntoSightSoon(Engine::Handle<Engine::Object> element);

}  // namespace TenvoEngine
