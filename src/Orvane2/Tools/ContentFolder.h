#pragma once

namespace Orvane2 {

// Makes the folder that holds `content` the working one, from wherever the program was started. Paths that the player
// named must be absolute by then.
void WorkBesideContent();

}  // namespace Orvane2
