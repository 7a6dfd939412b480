#pragma once
#include "SharedModel/Helpers/Expression.h"

namespace SharedModel {

struct Ship;

// What the ship answers to a word of a requirement. None for what is no matter of ships; an unknown kind of clause
// throws.
std::optional<double> AnswerOf(const Ship& ship, const Expression::Word& word);

}  // namespace SharedModel
