#include "TenvoEngine/Theme.h"

#include "Core/Files.h"
#include "Engine/Audio/Audio.h"
#include "Engine/Math.h"
#include "Engine/Template.h"

namespace TenvoEngine {

static Core::OrderedMap<std::string, std::string> sounds;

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
                const bool isPlain = reader.Peek() != '{' && reader.Peek() != '[';
                Engine::Template::Define(key, isPlain ? std::string(reader.Token()) : reader.ReadText());
            });
        } else if (section == "Sounds") {
            sounds.clear();
            reader.ReadObject([&](std::string_view event) {
                const std::string key(event);
                sounds.Set(key, reader.ReadText());
            });
        } else {
            reader.Fail("unknown section");
        }
    });
}

int Theme::PlaySound(std::string_view event) {
    const std::string* path = sounds.Find(std::string(event));
    return path ? Engine::Audio::Play(*path) : 0;
}

}  // namespace TenvoEngine
