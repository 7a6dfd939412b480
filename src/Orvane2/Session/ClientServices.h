#pragma once

namespace Orvane2 {

// Lets the shared model ask the client: for the signed-in player, the reserved costs, alerts, workers and the rest.
// Called once at the start of the program.
void ProvideClientServices();

}  // namespace Orvane2
