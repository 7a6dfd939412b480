#pragma once
#include <string>

namespace Core {

// What stands before the tenths and between the thousands in numbers for players. The game sets both with the language;
// what machines read, such as JSON and ShortestDouble, keeps its point.
inline std::string DecimalSign = ".", ThousandsSign = ",";

}  // namespace Core
