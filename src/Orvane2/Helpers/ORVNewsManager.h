#pragma once

namespace Orvane2::ORVNewsManager {

// When the player comes home: opens the news if there are any that day, and again for newer ones.
void InitNews();
bool ShouldShowNews();
void ShowNews();
void KeepAsRead();  // until there are others, or the next day

}  // namespace Orvane2::ORVNewsManager
