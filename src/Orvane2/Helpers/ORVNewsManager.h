#pragma once

namespace Orvane2::ORVNewsManager {

// When the player comes home: opens the news if there are any that day, and again for newer ones.
void InitNews();
bool ShouldShowNews();
void ShowNews();

}  // namespace Orvane2::ORVNewsManager
