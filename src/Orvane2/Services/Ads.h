#pragma once
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

struct Ads {
    virtual ~Ads() = default;
    virtual void Prepare() {}
};

}  // namespace Orvane2
