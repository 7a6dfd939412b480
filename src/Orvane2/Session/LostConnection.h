#pragma once

namespace Orvane2 {

// Some minutes ago: who has had such trouble is in no mood for questions.
bool HasLostConnectionLately();

}  // namespace Orvane2
