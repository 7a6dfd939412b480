#include "SharedModel/BLLs/NameBLL.h"

#include "Core/Strings.h"

namespace SharedModel {

bool NameBLL::IsLongEnough(std::string_view name) { return Core::Utf16Length(name) >= 3; }

}  // namespace SharedModel
