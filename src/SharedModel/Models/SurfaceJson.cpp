#include "SharedModel/Models/SurfaceJson.h"

namespace SharedModel {

DESCRIBE(ExteriorJson)
    MEMBERS(MetallicLevel, Smoothness, EmissionTint, EmissionToggle)
END

DESCRIBE(InteriorJson)
    MEMBERS(BlentPercent, TriplanarBlend, MaskClarity, WhiteTileableTexture, MaskBleed, Tiling,
            WhiteTileableTextureAdditional, MaskBleedAdditional, TilingAdditional)
END

DESCRIBE(InteriorFrameJson, InteriorJson)
END

}  // namespace SharedModel
