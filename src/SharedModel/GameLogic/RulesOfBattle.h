#pragma once

namespace SharedModel {

// Two games see the same battle only by the same rules, and so does a film of it. Whoever changes what happens in
// battles, by a rule or by the numbers of a design, raises this and stores the courses of the tests anew.
inline constexpr int RulesOfBattle = 9;

}  // namespace SharedModel
