#include "SharedModel/BaseModel.h"

namespace SharedModel {

DESCRIBE(BaseModel)
    MEMBER(Id)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
    // Unlisted: ModelChanged, _modelVersion
END

}  // namespace SharedModel
