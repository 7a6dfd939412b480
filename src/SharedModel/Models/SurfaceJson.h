#pragma once
#include "Core/Record.h"

// How ships' surfaces are drawn.
namespace SharedModel {

// Blending, mask and tiling of an interior.
struct InteriorJson {
    double BlentPercent = 0;
    double TriplanarBlend = 0;
    double MaskClarity = 0;
    bool WhiteTileableTexture = false;
    double MaskBleed = 0;
    double Tiling = 0;
    bool WhiteTileableTextureAdditional = false;
    double MaskBleedAdditional = 0;
    double TilingAdditional = 0;
    RECORD
};

// ---- Named, but read by nobody ----

struct ExteriorJson {
    double MetallicLevel = 0;
    double Smoothness = 0;
    Core::Text EmissionTint;
    bool EmissionToggle = false;
    RECORD
};

// The same of an interior's frame.
struct InteriorFrameJson : InteriorJson {
    RECORD
};

}  // namespace SharedModel
