#pragma once
#include <stdexcept>

namespace Core {

// A text that is not in the form that its reader expects.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A number outside the range of its type.
struct OverflowError : FormatError {
    using FormatError::FormatError;
};

// An argument that an operation cannot work with.
struct ArgumentError : std::invalid_argument {
    using std::invalid_argument::invalid_argument;
};

// An operation asked for in a state in which it cannot be.
struct InvalidOperationError : std::logic_error {
    using std::logic_error::logic_error;
};

struct NotImplementedError : std::logic_error {
    using std::logic_error::logic_error;
};

struct NotSupportedError : std::logic_error {
    using std::logic_error::logic_error;
};

}  // namespace Core
