#pragma once
#include <optional>

#include "Core/DateTime.h"

namespace Orvane2::ORVNewsManager {

// When the player comes home: opens the news if there are any that day, and again for newer ones or when the player was
// attacked since.
void InitNews(std::optional<Core::DateTime> attackedAt = {});
bool ShouldShowNews(std::optional<Core::DateTime> attackedAt = {});
void ShowNews();
void KeepAsRead();  // until there are others, or the next day

}  // namespace Orvane2::ORVNewsManager
