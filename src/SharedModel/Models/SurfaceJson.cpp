/*
 * Lists the fields of the surface settings for their records; the frame's record adds none and
 * builds on that of InteriorJson.
 */
#include "SharedModel/Models/SurfaceJson.h"

namespace SharedModel {

DESCRIBE(InteriorJson)
    MEMBERS(BlentPercent, TriplanarBlend, MaskClarity, WhiteTileableTexture, MaskBleed, Tiling,
            WhiteTileableTextureAdditional, MaskBleedAdditional, TilingAdditional)
END

// ---- Named, but read by nobody ----

DESCRIBE(ExteriorJson)
    MEMBERS(MetallicLevel, Smoothness, EmissionTint, EmissionToggle)
END

DESCRIBE(InteriorFrameJson, InteriorJson)
END

}  // namespace SharedModel
