#include "Engine/Text/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <unordered_map>

#include "Core/Log.h"
#include "Engine/Render/Atlas.h"

namespace Engine {

namespace {

const std::string FontFolder = "/usr/share/fonts/";

FT_Face Open(const std::string& path) {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    FT_Face face = nullptr;
    return FT_New_Face(library, path.c_str(), 0, &face) == 0 ? face : nullptr;
}

FT_Face OpenFamily(std::string_view family, bool bold) {
    static std::unordered_map<std::string, FT_Face> known;
    const std::string weight = bold ? "-Bold.otf" : "-Regular.otf";
    const std::string path =
        family == "League Spartan" ? "opentype/league-spartan/LeagueSpartan" : "opentype/inter/Inter";
    const auto [entry, isNew] = known.try_emplace(path + weight);
    if (isNew) {
        entry->second = Open(FontFolder + path + weight);
        if (!entry->second)
            throw std::runtime_error("The font " + FontFolder + path + weight + " is missing. Run scripts/setup.");
    }
    return entry->second;
}

// The fonts for scripts that ours lack, opened one by one until a character is found.
class Fallbacks {
public:
    explicit Fallbacks(bool bold) {
        _files.push_back(FontFolder + "opentype/noto/NotoSansCJK-Regular.ttc");
        std::vector<std::string> noto;
        std::error_code ignored;
        for (const auto& entry : std::filesystem::directory_iterator(FontFolder + "truetype/noto", ignored)) {
            const std::string name = entry.path().filename();
            if (name.starts_with("NotoSans") && name.ends_with("-Regular.ttf") &&
                name.find("UI-") == std::string::npos && name.find("Mono") == std::string::npos)
                noto.push_back(entry.path());
        }
        std::sort(noto.begin(), noto.end());
        _files.insert(_files.end(), noto.begin(), noto.end());
        for (std::string& file : _files) {
            std::string heavy = file;
            heavy.replace(heavy.rfind("-Regular"), 8, "-Bold");
            if (bold && std::filesystem::exists(heavy, ignored)) file = heavy;
        }
        _files.push_back(FontFolder + "truetype/ancient-scripts/Symbola_hint.ttf");  // emoji
    }
    void Add(const std::string& file) {
        _files.push_back(file);
        std::erase_if(_byCharacter, [](const auto& entry) { return !entry.second; });
    }
    FT_Face Find(char32_t character) {
        const auto [entry, isNew] = _byCharacter.try_emplace(character);
        for (size_t i = 0; isNew && !entry->second; ++i) {
            if (i == _faces.size()) {
                if (i == _files.size()) break;
                _faces.push_back(Open(_files[i]));
            }
            if (_faces[i] && FT_Get_Char_Index(_faces[i], character)) entry->second = _faces[i];
        }
        return entry->second;
    }

private:
    std::vector<std::string> _files;
    std::vector<FT_Face> _faces;
    std::unordered_map<char32_t, FT_Face> _byCharacter;
};

Fallbacks& FallbacksOf(bool bold) {
    static Fallbacks plain(false), heavy(true);
    return bold ? heavy : plain;
}

}  // namespace

void Fonts::AddFallback(const std::string& file) {
    for (const bool bold : {false, true}) FallbacksOf(bold).Add(file);
}

FT_Face Fonts::Find(std::string_view family, bool bold, char32_t character) {
    const FT_Face own = OpenFamily(family, bold);
    if (character < 0x80 || FT_Get_Char_Index(own, character)) return own;
    const FT_Face other = FallbacksOf(bold).Find(character);
    return other ? other : own;
}

void Fonts::SetSize(FT_Face face, float size) {
    FT_Set_Char_Size(face, 0, std::lround(std::clamp(size, 1.0f, 1000.0f) * 64), 72, 72);
}

float Fonts::CapHeight(FT_Face face) {
    const auto* metrics = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
    const int height = metrics && metrics->version >= 2 && metrics->version != 0xFFFF ? metrics->sCapHeight : 0;
    return height > 0 ? static_cast<float>(height) / face->units_per_EM : 0.7f;
}

const Fonts::Glyph& Fonts::Draw(FT_Face face, unsigned index, float pixelSize, int quarters) {
    struct Key {
        FT_Face Face;
        unsigned Index;
        int Size, Quarters;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        size_t operator()(const Key& key) const {
            return (reinterpret_cast<size_t>(key.Face) ^ key.Index * 0x9E3779B9u) * 31 +
                   static_cast<size_t>(key.Size * 4 + key.Quarters);
        }
    };
    static std::unordered_map<Key, Glyph, Hash> known;
    static int generation = 0;
    if (generation != Atlas::Generation()) known.clear(), generation = Atlas::Generation();

    const Key key{face, index, static_cast<int>(std::lround(pixelSize * 4)), quarters};
    const auto [entry, isNew] = known.try_emplace(key);
    if (!isNew) return entry->second;
    SetSize(face, static_cast<float>(key.Size) / 4);
    if (FT_Load_Glyph(face, index, FT_LOAD_TARGET_LIGHT) != 0) return entry->second;
    if (face->glyph->format == FT_GLYPH_FORMAT_OUTLINE) FT_Outline_Translate(&face->glyph->outline, quarters * 16, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_LIGHT) != 0) return entry->second;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (width == 0 || height == 0) return entry->second;
    std::vector<uint8_t> rgba(static_cast<size_t>(width) * height * 4, 255);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            rgba[(static_cast<size_t>(y) * width + x) * 4 + 3] =
                bitmap.buffer[static_cast<ptrdiff_t>(y) * bitmap.pitch + x];
    entry->second.Offset = {face->glyph->bitmap_left, face->glyph->bitmap_top};
    entry->second.Picture = Atlas::Add("glyph", width, height, rgba);
    return entry->second;
}

}  // namespace Engine
