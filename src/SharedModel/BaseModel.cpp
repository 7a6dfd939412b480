#include "SharedModel/BaseModel.h"

namespace SharedModel {

DESCRIBE(BaseModel)
    MEMBER(Id)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
END

}  // namespace SharedModel
