#pragma once

// Where captains who are played by a program go, and what they do there.
namespace LocalServer {

class Sitting;

// Each story that waits where the ship lies, with its battles.
void HearStories(Sitting& sitting);
// Sends a drone to dig where there is something, and the ship to where the next story waits, or a dark lamp.
void SendOut(Sitting& sitting);

}  // namespace LocalServer
