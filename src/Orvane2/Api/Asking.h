#pragma once

namespace Orvane2 {

// Held by a routine while it asks the server, until its end, however it ends. A second tap finds the flag and waits for
// the answer to the first.
class Asking {
public:
    explicit Asking(bool& flag) : _flag(flag) { _flag = true; }
    Asking(const Asking&) = delete;
    ~Asking() { _flag = false; }

private:
    bool& _flag;
};

}  // namespace Orvane2
