#pragma once

namespace Core {

// What stands before the tenths in numbers for players. The game sets it with the language; what machines read, such as
// JSON and ShortestDouble, keeps its point.
inline char DecimalSign = '.';

}  // namespace Core
