#pragma once
#include "Core/Enum.h"
#include "Engine/Routine.h"

// What the player does with research, and how it stands.
namespace SharedModel {
struct ResearchDesign;
struct RoomDesign;
}  // namespace SharedModel

namespace Orvane2 {

ENUM(ResearchCellState, Available = 0, Researching = 1, Locked = 2, Complete = 3)

namespace Deeds {

// That is picked, or else the best one; null without any.
const SharedModel::RoomDesign* Laboratory();
int LaboratoryLevel();  // 0 without any

// Null for a research that brings something else.
const SharedModel::RoomDesign* RoomOpenedBy(const SharedModel::ResearchDesign& research);
ResearchCellState StateOfResearch(const SharedModel::ResearchDesign& design);
int ResearchTimeRemaining(const SharedModel::ResearchDesign& design);  // in seconds; 0 while it does not run
int ResearchRushCost(const SharedModel::ResearchDesign& design);       // in korrin

// Both ask first, and give whether the server agreed.
Engine::Operation<bool> UpgradeResearch(const SharedModel::ResearchDesign& design);  // begins it
Engine::Operation<bool> RushResearch(const SharedModel::ResearchDesign& design);     // ends it now

}  // namespace Deeds

}  // namespace Orvane2
