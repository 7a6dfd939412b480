#include "SharedModel/GameLogic/GameLogger.h"

#include <algorithm>

#include <fmt/format.h>

namespace SharedModel {

void GameLogger::Write(int frame, std::string_view message, const std::source_location& place) {
    std::string_view file = place.file_name();
    file.remove_prefix(file.rfind('/') + 1);
    _history.push_back(fmt::format("[Debug] - [{:>4}]({:>60}:{:>4}) {}", frame, file, place.line(), message));
}

void GameLogger::LogActionTree(std::string_view className, int callDeep, int frame) {
    if (!OutputActionTree || className == _lastActionRecord) return;
    _actionTree.push_back(
        fmt::format("[{}] - {}{}", frame, std::string(static_cast<size_t>(std::max(callDeep, 0)) * 4, '-'), className));
    _lastActionRecord = className;
}

}  // namespace SharedModel
