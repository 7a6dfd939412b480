#include "Engine/Render/Drawing.h"

#include <malloc.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>
#include <unordered_map>

#include <fmt/format.h>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Core/Xml.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Render/Renderer.h"
#include "Engine/Render/Svg.h"
#include "Engine/Workers.h"

namespace Engine {

namespace {

// A sheet on its way from the worker, or from the disk, to the textures.
struct DrawnSheet {
    std::string Name;
    Vector2 Pivot{0};
    Rectangle Place;
    int Width = 0, Height = 0;
    int PackedSize = 0;  // in the file that keeps it
    std::vector<uint8_t> Pixels;
    RECORD
};
DESCRIBE(DrawnSheet)
    MEMBERS(Name, Pivot, Place, Width, Height, PackedSize)
END

// ---- Drawing, on any thread ----

struct Group {
    Core::Text Name, Pivot;
    RECORD
};
DESCRIBE(Group)
    MEMBER(Name, Core::Key("id"))
    MEMBER(Pivot, Core::Key("data-pivot"))
END

// The named groups directly below the root.
std::vector<Group> GroupsOf(std::string_view svg) {
    std::vector<Group> groups;
    Core::ReadJson(Core::XmlListToJson(Group::Type(), svg, "svg", "g"), groups);
    std::erase_if(groups, [](const Group& group) { return group.Name.IsNullOrEmpty(); });
    return groups;
}

// Y grows downwards in the file.
Vector2 PivotOf(const Group& group) {
    Vector2 pivot(0);
    std::sscanf(group.Pivot.Value().c_str(), "%f %f", &pivot.x, &pivot.y);
    return {pivot.x, -pivot.y};
}

// Where a picture is drawn larger or smaller, clear pixels mix with their neighbours: they take the colour of those.
void BleedColors(Pixels& pixels) {
    uint8_t* const rgba = pixels.Rgba.data();
    const int width = pixels.Width, height = pixels.Height;
    const auto isClear = [&](size_t at) { return rgba[at * 4 + 3] == 0; };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const size_t at = static_cast<size_t>(y) * width + x;
            if (!isClear(at)) continue;
            size_t from = at;
            if (x > 0 && !isClear(at - 1)) from = at - 1;
            else if (x + 1 < width && !isClear(at + 1)) from = at + 1;
            else if (y > 0 && !isClear(at - width)) from = at - width;
            else if (y + 1 < height && !isClear(at + width)) from = at + width;
            std::copy_n(rgba + from * 4, 3, rgba + at * 4);
        }
}

std::vector<DrawnSheet> DrawSheets(std::string text, Drawing::Parts parts, float pixelsPerUnit) {
    // A group that the whole picture hides is drawn as a sheet; whoever shows it decides.
    static constexpr std::string_view hidden = " display=\"none\"";
    const bool isWhole = parts == Drawing::Parts::Whole;
    for (size_t at; !isWhole && (at = text.find(hidden)) != std::string::npos;) text.erase(at, hidden.size());
    const Svg svg(text);
    std::vector<DrawnSheet> sheets;
    for (const Group& group : isWhole ? std::vector<Group>(1) : GroupsOf(text)) {
        Rectangle place;
        Pixels pixels = svg.DrawGroup(group.Name.Value(), pixelsPerUnit, place);
        if (pixels.Rgba.empty()) continue;
        BleedColors(pixels);
        place.Y = -place.Y - place.Height;
        sheets.push_back(
            {group.Name.Value(), PivotOf(group), place, pixels.Width, pixels.Height, 0, std::move(pixels.Rgba)});
    }
    return sheets;
}

// Pixels have one size, one unit for each.
std::string FileOf(const std::string& path) {
    return std::filesystem::path(Pictures::Folder() + "/" + path).lexically_normal();
}

// What has to come from a host is on its way from now on.
bool IsHere(const std::string& path) {
    const std::string file = FileOf(path);
    return AssetFiles::IsHere(file + ".svg") && AssetFiles::IsHere(file + ".png");
}

DrawnSheet SheetOfPng(std::string_view file) {
    std::optional<Pixels> pixels = Pictures::DecodePixels(file);
    if (!pixels) throw std::runtime_error("is no picture");
    BleedColors(*pixels);
    const Vector2 size(pixels->Width, pixels->Height);
    return {"", {}, {0, -size.y, size.x, size.y}, pixels->Width, pixels->Height, 0, std::move(pixels->Rgba)};
}

// ---- Kept on the disk: a hash of the rest, a line that tells what there is, then the packed pixels of each sheet ----

std::string HashOf(std::string_view content) {
    return fmt::format("{:08x}", static_cast<uint32_t>(Core::StableHash(content)));
}

std::string Pack(std::vector<DrawnSheet>& sheets) {
    std::string pixels;
    for (DrawnSheet& sheet : sheets) {
        const std::string packed =
            Core::BrotliCompress({reinterpret_cast<const char*>(sheet.Pixels.data()), sheet.Pixels.size()});
        sheet.PackedSize = static_cast<int>(packed.size());
        pixels += packed;
    }
    const std::string content = Core::ToJson(sheets) + "\n" + pixels;
    return HashOf(content) + content;
}

std::optional<std::vector<DrawnSheet>> TryReadKept(const std::string& path) {
    const std::optional<std::string> file = Core::TryReadFile(path);
    if (!file) return std::nullopt;
    try {
        const size_t hashLength = HashOf("").size();
        const std::string_view content = std::string_view(*file).substr(std::min(hashLength, file->size()));
        if (!file->starts_with(HashOf(content))) throw Core::FormatError("it is damaged");
        std::vector<DrawnSheet> sheets;
        size_t at = content.find('\n');
        Core::ReadJson(content.substr(0, at++), sheets);
        for (DrawnSheet& sheet : sheets) {
            sheet.Pixels.resize(static_cast<size_t>(sheet.Width) * sheet.Height * 4);
            Core::BrotliDecompress(content.substr(at, sheet.PackedSize), sheet.Pixels);
            at += sheet.PackedSize;
        }
        std::error_code failure;  // a folder that cannot be written is not tidied either
        std::filesystem::last_write_time(path, std::filesystem::file_time_type::clock::now(), failure);
        return sheets;
    } catch (const std::exception& error) {
        Core::LogError("The kept picture " + path + " is drawn again: " + error.what());
        return std::nullopt;
    }
}

// Drawings that have changed since, and what a game that was killed left half written, would stay for ever.
void RemoveOldFiles(const std::string& folder) {
    constexpr std::chrono::days LongAgo(30);
    const auto now = std::filesystem::file_time_type::clock::now();
    std::error_code failure;  // another game may remove the same ones
    for (const auto& file : std::filesystem::directory_iterator(folder, failure))
        if (const auto used = file.last_write_time(failure); !failure && now - used > LongAgo)
            std::filesystem::remove(file, failure);
}

}  // namespace

// Where the work of all drawings comes together.
struct DrawingDesk {
    struct Done {
        std::shared_ptr<Drawing> Drawing;
        size_t Size;
        std::vector<DrawnSheet> Sheets;
    };
    std::mutex Lock;
    std::condition_variable Changed;
    std::deque<Done> Finished;
    int Working = 0;  // on other threads
    int Open = 0;     // asked for and not received yet

    std::string CacheFolder = "build/cache/pictures";
    Core::OrderedMap<std::string, std::shared_ptr<Drawing>> Drawings;
    int64_t Changes = 0;

    // A flying camera passes through many sizes. Where something shows already, another size is drawn once it was
    // wanted for a moment.
    struct Wish {
        std::shared_ptr<Drawing> Drawing;
        size_t Size;
        int64_t From, To;
    };
    static constexpr int64_t Moment = 15;
    std::vector<Wish> Wishes;
    int64_t Time = 0;  // of the wishes: in frames, of which slow ones count for several
    std::chrono::steady_clock::time_point LookedAt;
    int64_t Frame = 0;
    std::optional<int64_t> NextLook;  // when a wish is old enough; in a still picture nobody would ask again

    // Sheets of one kind lie in the same textures, since they are drawn one after the other.
    static constexpr size_t Kinds = 5;
    static constexpr double MostPixels = 24e6;  // of all pages
    struct SheetPages : TexturePages {
        SheetPages() : TexturePages(8, Keeps::Nothing) {}
    };
    std::array<std::array<SheetPages, Kinds>, Drawing::Sizes.size()> Pages;
    int Window = 0;
    std::array<int64_t, Drawing::Sizes.size()> AskedAt{};  // of the changes
    bool HasHoles = false;                                 // in the memory, where pictures came and went

    static size_t KindOf(std::string_view name) {
        static constexpr std::pair<std::string_view, size_t> kinds[] = {
            {"back", 0}, {"interior", 0}, {"front", 2}, {"exterior", 2}, {"ink", 3}, {"warmth", 4}};
        for (const auto& [start, kind] : kinds)
            if (name.starts_with(start)) return kind;
        return 1;
    }

    static constexpr size_t Coarse = 1;  // from here on a picture takes its time

    void Ask(std::shared_ptr<Drawing> drawing, size_t size);
    bool IsWantedForLong(const std::shared_ptr<Drawing>& drawing, size_t size);
    void LookAtWishes();
    void Work(std::shared_ptr<Drawing> drawing, size_t size, bool isFirst);
    void Take(Done done);
    void ForgetOldSizes(size_t wanted);
    void ForgetHidden();
    void ForgetLost();
};

static DrawingDesk& Desk() {
    static DrawingDesk desk;
    return desk;
}

void DrawingDesk::Ask(std::shared_ptr<Drawing> drawing, size_t size) {
    drawing->_sizes[size].State = Drawing::State::Asked;
    ++Open;
    {
        const std::scoped_lock lock(Lock);
        ++Working;
    }
    Workers::Run([this, drawing = std::move(drawing), size]() mutable { Work(std::move(drawing), size, true); });
}

bool DrawingDesk::IsWantedForLong(const std::shared_ptr<Drawing>& drawing, size_t size) {
    auto wish =
        std::ranges::find_if(Wishes, [&](const Wish& other) { return other.Drawing == drawing && other.Size == size; });
    if (wish == Wishes.end()) wish = Wishes.insert(wish, {drawing, size, Time, Time});
    wish->To = Time;
    const int64_t due = wish->From + Moment;
    if (Time < due) return NextLook = std::min(NextLook.value_or(due), due), false;
    Wishes.erase(wish);
    return true;
}

void DrawingDesk::LookAtWishes() {
    using Usual = std::chrono::duration<int64_t, std::ratio<1, 60>>;
    const auto now = std::chrono::steady_clock::now();
    const int64_t passed = std::chrono::duration_cast<Usual>(now - std::exchange(LookedAt, now)).count();
    Time += std::clamp<int64_t>(passed, 1, Moment / 3);
    ++Frame;
    std::erase_if(Wishes, [&](const Wish& wish) { return Time > wish.To + 2 * Moment; });
    if (Time >= NextLook.value_or(INT64_MAX)) NextLook.reset(), ++Changes;
}

// On another thread. Whatever is there at once comes before all that has to be drawn large. The drawing goes back to
// the main thread in any case: its textures may only end there.
void DrawingDesk::Work(std::shared_ptr<Drawing> drawing, size_t size, bool isFirst) {
    std::vector<DrawnSheet> sheets;
    std::string path, packed;
    bool isLater = false;
    World::Guard("The picture " + drawing->_path, [&] {
        const std::string file = FileOf(drawing->_path);
        std::optional<std::string> text = Core::TryReadFile(AssetFiles::PathOf(file + ".svg"));
        if (!text) return sheets.push_back(SheetOfPng(Core::ReadFile(AssetFiles::PathOf(file + ".png"))));
        const bool isWhole = drawing->_parts == Drawing::Parts::Whole;
        const std::string name = drawing->_path.substr(drawing->_path.rfind('/') + 1);
        path = fmt::format("{}/{}-{}{:x}-{}{}.sheets", CacheFolder, name, HashOf(*text), text->size(), size,
                           isWhole ? "-whole" : "");
        if (auto kept = CacheFolder.empty() || !isFirst ? std::nullopt : TryReadKept(path)) return sheets.swap(*kept);
        if ((isLater = isFirst && size > Coarse)) return;
        sheets = DrawSheets(*std::move(text), drawing->_parts, Drawing::Sizes[size]);
        if (!CacheFolder.empty()) packed = Pack(sheets);
    });
    if (isLater)
        return Workers::Run(
            [this, drawing = std::move(drawing), size]() mutable { Work(std::move(drawing), size, false); });
    {
        const std::scoped_lock lock(Lock);
        Finished.push_back({std::move(drawing), size, std::move(sheets)});
    }
    Changed.notify_one();
    // The disk may be slow; nobody waits for it.
    if (!packed.empty()) World::Guard("The picture is not kept", [&] { Core::WriteFile(path, packed); });
    {
        const std::scoped_lock lock(Lock);
        --Working;
    }
    Changed.notify_one();
}

// What figures are made of is read again for each of them, and never shown itself.
static std::shared_ptr<Sprite> MakeReadable(const DrawnSheet& sheet) {
    const auto texture = std::make_shared<Texture>(sheet.Width, sheet.Height);
    texture->Write(0, 0, sheet.Width, sheet.Height, sheet.Pixels);
    return std::make_shared<Sprite>(Sprite{"", texture, {0, 0, 1, 1}, {sheet.Width, sheet.Height}});
}

void DrawingDesk::Take(Done done) {
    ForgetOldSizes(done.Size);
    Drawing::Size& size = done.Drawing->_sizes[done.Size];
    size.State = Drawing::State::Ready;
    size.SeenAt = Frame;
    size.Sheets.clear();
    for (DrawnSheet& sheet : done.Sheets) {
        const bool isOfFigure = done.Drawing->_parts == Drawing::Parts::SmallGroups;
        const auto sprite = isOfFigure ? MakeReadable(sheet)
                                       : Pages[done.Size][KindOf(sheet.Name)].Add(done.Drawing->_path, sheet.Width,
                                                                                  sheet.Height, sheet.Pixels);
        size.Sheets.push_back({std::move(sheet.Name), sheet.Pivot, sheet.Place, sprite});
    }
    ++Changes;
    --Open;
    HasHoles = true;
}

// Zooming to and fro must not fill the memory: the size that was asked for longest ago goes as a whole. What is seen
// now was asked for again after the last change; without such a size, all would be drawn anew in every frame.
void DrawingDesk::ForgetOldSizes(size_t wanted) {
    double all = 0;
    size_t oldest = wanted;
    for (size_t size = 0; size < Pages.size(); ++size) {
        double own = 0;
        for (const TexturePages& pages : Pages[size]) own += pages.Pixels();
        all += own;
        if (own > 0 && size != wanted && (oldest == wanted || AskedAt[size] < AskedAt[oldest])) oldest = size;
    }
    if (all < MostPixels || oldest == wanted || AskedAt[oldest] == std::ranges::max(AskedAt)) return;
    for (TexturePages& pages : Pages[oldest]) pages.Clear();
    for (const auto& [key, drawing] : Drawings)
        if (drawing->_sizes[oldest].State == Drawing::State::Ready) drawing->_sizes[oldest] = {};
    ++Changes;
}

// As a sky does, even a coarse one.
static bool FillsTextures(const std::vector<Sheet>& sheets) {
    return !sheets.empty() &&
           std::ranges::all_of(sheets, [](const Sheet& sheet) { return sheet.Sprite->Uv.Width == 1; });
}

// Who comes near passes through sizes that take more than everything else together. What nobody has shown for a while
// goes, and each page with the last of its pictures; the coarse ones on pages stay, so that something shows at the next
// look.
void DrawingDesk::ForgetHidden() {
    constexpr int64_t Often = 60, While = 300;
    if (Frame % Often) return;
    std::vector<Drawing::Size*> sizes;
    std::unordered_map<const Texture*, long> holders;
    for (const auto& [key, drawing] : Drawings)
        for (size_t size = 0; size < Pages.size() && drawing->_parts != Drawing::Parts::SmallGroups; ++size)
            if (size > Coarse || FillsTextures(drawing->_sizes[size].Sheets)) sizes.push_back(&drawing->_sizes[size]);
    for (const Drawing::Size* size : sizes)
        for (const Sheet& sheet : size->Sheets) ++holders[sheet.Sprite->Texture.get()];
    for (const auto& kinds : Pages)
        for (const TexturePages& pages : kinds) pages.ForEach([&](const Texture& page) { ++holders[&page]; });
    // Whatever shows a texture holds it as well.
    const auto isShown = [&](const Sheet& sheet) {
        return sheet.Sprite->Texture.use_count() > holders[sheet.Sprite->Texture.get()];
    };
    for (Drawing::Size* size : sizes) {
        if (std::ranges::any_of(size->Sheets, isShown)) size->SeenAt = Frame;
        if (!size->Sheets.empty() && Frame - size->SeenAt > While) *size = {}, HasHoles = true;
    }
    for (auto& kinds : Pages)
        for (TexturePages& pages : kinds) pages.ForgetUnused();
    if (Open == 0 && std::exchange(HasHoles, false)) Workers::Run([] { malloc_trim(0); });
}

// With the window in which it was shown.
void DrawingDesk::ForgetLost() {
    if (Window == Renderer::Window()) return;
    Window = Renderer::Window();
    const auto isLost = [&](const Sheet& sheet) {
        const Texture& texture = *sheet.Sprite->Texture;
        return texture.Number && texture.Context != Window;
    };
    for (const auto& [key, drawing] : Drawings)
        for (Drawing::Size& size : drawing->_sizes)
            if (std::ranges::any_of(size.Sheets, isLost)) size = {};
    ++Changes;
}

std::shared_ptr<Drawing> Drawing::Find(std::string_view path, Parts parts) {
    const std::string key = std::string(path) + (parts == Parts::Whole ? "" : "/");
    if (const auto* known = Desk().Drawings.Find(key)) return *known;
    return Desk().Drawings.Set(key, std::make_shared<Drawing>(std::string(path), parts));
}

std::vector<std::string> Drawing::GroupNames(std::string_view svg) {
    std::vector<std::string> names;
    for (const Group& group : GroupsOf(svg)) names.push_back(group.Name.Value());
    return names;
}

// A little blur costs less than twice the pixels.
size_t Drawing::IndexFor(float pixelsPerUnit, Parts parts) {
    const size_t last = Sizes.size() - (parts == Parts::SmallGroups ? 1 : 2);
    size_t index = 0;
    while (index < last && Sizes[index] * 1.25f < pixelsPerUnit * Detail) ++index;
    return index;
}

// From near by a whole hull would fill the memory, and no texture is that large: it stays a little blurred.
size_t Drawing::IndexFor(float pixelsPerUnit) const {
    constexpr size_t FineForAll = 3;
    constexpr float MostPixels = 4096;
    size_t index = IndexFor(pixelsPerUnit, _parts);
    if (index > FineForAll && !_length) _length = std::max({Frame().Width, Frame().Height, 1.0f});
    while (index > FineForAll && Sizes[index] * _length > MostPixels) --index;
    return index;
}

Rectangle Drawing::Frame() const {
    const std::string box = AssetFiles::ViewBoxOf(FileOf(_path) + ".svg");
    Rectangle frame;
    if (std::sscanf(box.c_str(), "%f %f %f %f", &frame.X, &frame.Y, &frame.Width, &frame.Height) < 4) return {};
    frame.Y = -frame.Y - frame.Height;
    return frame;
}

const std::vector<Sheet>& Drawing::At(float pixelsPerUnit) {
    const size_t wanted = IndexFor(pixelsPerUnit);
    DrawingDesk& desk = Desk();
    desk.ForgetLost();
    desk.AskedAt[wanted] = desk.Changes;
    if (_sizes[wanted].State == State::Unknown && IsHere(_path)) {
        const bool isNew = std::ranges::all_of(_sizes, [](const Size& size) { return size.State == State::Unknown; });
        // Something shows soon, be it blurred.
        if (isNew && wanted > DrawingDesk::Coarse + 1) desk.Ask(shared_from_this(), DrawingDesk::Coarse);
        if (isNew || desk.IsWantedForLong(shared_from_this(), wanted)) desk.Ask(shared_from_this(), wanted);
    }
    // The right one, or else the next finer, or the next coarser one.
    size_t shown = wanted;
    while (shown < Sizes.size() && _sizes[shown].State != State::Ready) ++shown;
    if (shown == Sizes.size()) shown = wanted;
    while (shown > 0 && _sizes[shown].State != State::Ready) --shown;
    _sizes[shown].SeenAt = desk.Frame;
    return _sizes[shown].Sheets;
}

int64_t Drawing::Changes() { return Desk().Changes; }
bool Drawing::IsAwaited() { return Desk().Open > 0 || Desk().NextLook; }

void Drawing::Receive() {
    DrawingDesk& desk = Desk();
    desk.LookAtWishes();
    desk.ForgetLost();
    desk.ForgetHidden();
    // So many that a frame does not stutter; the rest comes with the next one.
    for (size_t pixels = 0; desk.Open > 0 && pixels < 1'000'000;) {
        std::unique_lock lock(desk.Lock);
        if (desk.Finished.empty()) return;
        DrawingDesk::Done done = std::move(desk.Finished.front());
        desk.Finished.pop_front();
        lock.unlock();
        for (const DrawnSheet& sheet : done.Sheets) pixels += sheet.Pixels.size() / 4;
        desk.Take(std::move(done));
    }
}

void Drawing::WaitForAll() {
    DrawingDesk& desk = Desk();
    desk.NextLook.reset();
    for (const DrawingDesk::Wish& wish : std::exchange(desk.Wishes, {}))
        if (wish.Drawing->_sizes[wish.Size].State == State::Unknown) desk.Ask(wish.Drawing, wish.Size);
    while (desk.Open > 0) {
        {
            std::unique_lock lock(desk.Lock);
            desk.Changed.wait(lock, [&] { return !desk.Finished.empty(); });
        }
        Receive();
    }
    std::unique_lock lock(desk.Lock);
    desk.Changed.wait(lock, [&] { return desk.Working == 0; });
}

void Drawing::SetCacheFolder(std::string folder) {
    DrawingDesk& desk = Desk();
    WaitForAll();  // others read the folder's name meanwhile
    desk.CacheFolder = std::move(folder);
    RemoveOldFiles(desk.CacheFolder);
    desk.Drawings.clear();
    for (auto& size : desk.Pages)
        for (TexturePages& pages : size) pages.Clear();
}

void Drawing::ClearCache() {
    const std::string folder = Desk().CacheFolder;
    SetCacheFolder(folder);
    std::error_code failure;  // what cannot be deleted does no harm
    if (!folder.empty()) std::filesystem::remove_all(folder, failure);
}

}  // namespace Engine
