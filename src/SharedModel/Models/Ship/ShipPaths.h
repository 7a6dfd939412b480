#pragma once
#include "SharedModel/Models/Point.h"

namespace SharedModel {

struct Character;
struct Lift;
struct Room;
namespace PathFinding {
class Grid;
}

// Where the crew can walk: on the lowest row of every room but walls, up and down in lifts, and between teleports.
struct ShipPaths {
    OrderedMap<int, std::vector<Point>> LiftDictionary;      // the lift cells of each column, from the top
    OrderedMap<int, std::vector<Point>> TeleportDictionary;  // the teleport cells of level 1 and of level 2
    std::vector<std::shared_ptr<Lift>> Lifts;
    std::shared_ptr<PathFinding::Grid> AStarMap;

    // Makes the grid, the maps above and a new lift for each shaft; whoever builds anew clears the lifts first.
    std::shared_ptr<PathFinding::Grid> GenerateAStarMap();
    // The grid without the doors that are shut: for the own crew, or for everybody else. Good until the next call of
    // ForgetWays, which follows every change of a door's setting.
    const PathFinding::Grid* WaysFor(bool isOwnCrew) const;
    void ForgetWays();
    void GenerateLiftsForShip();
    void CreateLift(int column, int row, std::vector<Point> tracks);

    // The room whose floor is at the cell, or null.
    Room* GetRoom(int column, int row) const;
    // Whether the lift that carries the crew member, if one does, reaches the middle of its row in the next frame.
    static bool CharacterWalkWhenLiftArriveInNextFrame(const Lift* lift, const Character& character);

    // ---- Named, but read by nobody ----
    // The first room that covers the cell at all.
    Room* GetRoomForWallDamageReduction(int column, int row) const;

private:
    void AllowMoves(PathFinding::Grid& grid) const;

    std::vector<std::shared_ptr<Room>> _floor;  // row by row; the ship may lose a room before it builds anew
    int _floorColumns = 0;
    mutable std::shared_ptr<PathFinding::Grid> _ways[2];
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
