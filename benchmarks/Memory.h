#pragma once
#include <cstdint>

// What this program's own code has asked for. The driver that draws without a graphics card keeps some megabytes more
// or less beside that.
namespace Benchmarks {

int64_t Allocations();   // so far
double HeldMegabytes();  // more than at the first call, which gives 0

}  // namespace Benchmarks
