#pragma once
#include "SharedModel/Apis/ORVErrorCode.h"
#include "SharedModel/Models/Results.h"

namespace LocalServer {

using namespace SharedModel;

// What a player is told when a request cannot be granted. Nothing of what the request changed remains.
struct Refusal : std::runtime_error {
    explicit Refusal(std::string_view message, ORVErrorCode code = ORVErrorCode::NonCriticalError)
        : std::runtime_error(std::string(message)), Code(code) {}
    ORVErrorCode Code;
};

inline void Require(bool condition, std::string_view message) {
    if (!condition) throw Refusal(message);
}
// What was looked for, where it was found.
template <class T>
T& Found(T* record, std::string_view message) {
    Require(record, message);
    return *record;
}
// The results of the model's own operations.
template <class Result>
Result Granted(Result result) {
    if constexpr (requires { result.Message; })
        Require(result.IsSuccess, result.Message.IsNullOrEmpty() ? "This is not possible." : result.Message.Value());
    else Require(result.IsSuccess(), result.ErrorMessage);
    return result;
}

}  // namespace LocalServer
