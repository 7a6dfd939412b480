/*
 * Reads the theme file as one object of sections and hands each entry to Engine::Color or
 * Engine::Template under its name, where later lookups by name find it. Playing a sound is
 * separate from that: the key is looked up in the asset catalog at each call.
 */
#include "TenvoEngine/Theme.h"

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Audio/Audio.h"
#include "Engine/Math.h"
#include "Engine/Template.h"

namespace TenvoEngine {

void Theme::Load(const std::string& path) {
    const std::string text = Core::ReadFile(path);
    Core::JsonReader reader(text);
    reader.IsStrict = true;  // gives objects as they are written
    reader.ReadObject([&](std::string_view section) {
        if (section == "Colors") {
            reader.ReadObject([&](std::string_view name) {
                const std::optional<Engine::Color> color = Engine::Color::Parse(reader.ReadText());
                if (!color) reader.Fail("not a colour");
                Engine::Color::Define(name, *color);
            });
        } else if (section == "Values") {
            reader.ReadObject([&](std::string_view name) {
                const std::string key(name);
                // Peek looks at the kind before anything is consumed: an object or array goes
                // through ReadText, everything else is taken as its token.
                const bool isPlain = reader.Peek() != '{' && reader.Peek() != '[';
                Engine::Template::Define(key, isPlain ? std::string(reader.Token()) : reader.ReadText());
            });
        } else {
            reader.Fail("unknown section");
        }
    });
}

int Theme::PlaySound(std::string_view key) {
    const std::shared_ptr<const Engine::AssetCatalog> catalog = Engine::AssetFiles::Catalog();
    const Engine::AssetFile* const sound = catalog->Find("sounds", key);
    if (sound) return Engine::Audio::Play(sound->Name());
    Core::LogError("There is no sound " + std::string(key) + ".");
    return 0;
}

}  // namespace TenvoEngine
