#pragma once
#include <source_location>
#include <vector>

#include "Core/Format.h"

namespace SharedModel {

// A text for the battle's log, with the place in the code that writes it.
struct LogText {
    LogText(const char* text, std::source_location place = std::source_location::current())
        : Text(text), Place(place) {}
    const char* Text;
    std::source_location Place;
};

// The log of one battle, and the tree of its actions. Both are off until someone turns them on, and then cost nothing
// more than a test.
class GameLogger {
public:
    bool IsEnable = false;
    bool OutputActionTree = false;

    template <class... Arguments>
    void LogDebug(int frame, LogText text, const Arguments&... arguments) {
        if (IsEnable) Write(frame, Core::FormatText(text.Text, arguments...), text.Place);
    }
    void LogActionTree(std::string_view className, int callDeep, int frame);

    const std::vector<std::string>& History() const { return _history; }
    const std::vector<std::string>& ActionTree() const { return _actionTree; }

private:
    void Write(int frame, std::string_view message, const std::source_location& place);
    std::vector<std::string> _history, _actionTree;
    std::string _lastActionRecord;  // the same action several times in a row stands once
};

}  // namespace SharedModel
