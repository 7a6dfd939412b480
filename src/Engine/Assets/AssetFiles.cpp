#include "Engine/Assets/AssetFiles.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <set>
#include <thread>
#include <unordered_map>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Engine/Object.h"
#include "Engine/Workers.h"

namespace Engine {

// Takes what the disk has no room for. It lies in memory, and goes with the program.
struct SpareFolder {
    SpareFolder() {
        if (!mkdtemp(Path.data())) throw std::runtime_error("there is no memory for files");
        IsInUse = true;
    }
    ~SpareFolder() {
        std::error_code failure;
        std::filesystem::remove_all(Path, failure);
    }
    static const std::string& Of() {
        static const SpareFolder folder;
        return folder.Path;
    }
    static inline std::atomic<bool> IsInUse = false;
    std::string Path = "/dev/shm/files-XXXXXX";
};

// Where the files come from. Whoever is at work keeps the place that it began with.
struct AssetFiles::Place {
    std::string Content;  // the folder in whose names files are asked for
    std::shared_ptr<const AssetCatalog> Catalog;
    std::string Address, Cache;  // none where they are read where they lie

    enum class Stage { Unknown, Asked, Busy, Here, Failed };
    struct State {
        Stage Stage = Stage::Unknown;
        AssetFiles::Failure Failure;
        std::chrono::steady_clock::time_point Time;  // of the failure
    };
    std::mutex Lock;
    std::condition_variable_any Changed;
    std::unordered_map<std::string, State> Files;  // by their hashes

    // Somebody waits for a file and can give it up.
    struct Attempt {
        std::stop_token Stop = Workers::Stop();
        std::shared_ptr<double> Part = std::make_shared<double>();  // of it that has come
    };

    std::string Kept(const AssetFile& file) const {
        const std::string spare = SpareFolder::IsInUse ? SpareFolder::Of() + "/" + file.Hash : "";
        return !spare.empty() && std::filesystem::exists(spare) ? spare : Cache + "/" + file.Hash;
    }
    void Keep(const AssetFile& file, std::string_view content) const;
    const AssetFile* Find(const std::string& path) const;
    // What failed before is tried again only on purpose: by an attempt that can be given up.
    Failure Bring(const AssetFile& file, const Attempt* attempt = nullptr);
    static Failure GivenUp(const AssetFile& file) { return {Failure::Kind::NoAnswer, file.Path + " was given up"}; }
    Failure Download(const AssetFile& file, const Attempt& attempt) const;
};

std::shared_ptr<AssetFiles::Place>& AssetFiles::Current() {
    static std::shared_ptr<Place> place;
    return place;
}

static std::mutex placeLock;

std::shared_ptr<AssetFiles::Place> AssetFiles::Now() {
    const std::scoped_lock lock(placeLock);
    std::shared_ptr<Place>& place = Current();
    if (!place)
        place = std::make_shared<Place>("content", std::make_shared<AssetCatalog>(AssetCatalog::OfFolder("content")));
    return place;
}

void AssetFiles::UseFolder(const std::string& content) {
    auto place = std::make_shared<Place>(content, std::make_shared<AssetCatalog>(AssetCatalog::OfFolder(content)));
    const std::scoped_lock lock(placeLock);
    Current().swap(place);
}

void AssetFiles::UseHost(std::shared_ptr<const AssetCatalog> catalog, std::string address, std::string cacheFolder) {
    auto place = std::make_shared<Place>("content", std::move(catalog), std::move(address), std::move(cacheFolder));
    const std::scoped_lock lock(placeLock);
    Current().swap(place);
}

std::shared_ptr<const AssetCatalog> AssetFiles::Catalog() { return Now()->Catalog; }

// ---- One file ----

// Null when it is read where it lies.
const AssetFile* AssetFiles::Place::Find(const std::string& path) const {
    if (Address.empty() || !path.starts_with(Content + "/")) return nullptr;
    const AssetFile asked{path.substr(Content.size() + 1), 0, ""};
    const AssetFile* const file = Catalog->Find(asked.Kind(), asked.Name());
    return file && file->Path == asked.Path ? file : nullptr;
}

void AssetFiles::Place::Keep(const AssetFile& file, std::string_view content) const {
    try {
        Core::WriteFile(Kept(file), content);
    } catch (const std::exception& error) {
        Core::LogWarning(file.Path + " is held in memory: " + error.what());
        Core::WriteFile(SpareFolder::Of() + "/" + file.Hash, content);
    }
}

AssetFiles::Failure AssetFiles::Place::Download(const AssetFile& file, const Attempt& attempt) const {
    Failure failure = GivenUp(file);
    for (int i = 0; i < 3 && !attempt.Stop.stop_requested(); ++i) {
        HttpRequest request{.Url = Address + "/" + Core::ReplaceAll(Core::PercentEncode(file.Path), "%2F", "/")};
        constexpr std::chrono::seconds patience(60);
        request.TimeOut = patience.count();
        request.OnProgress = [part = attempt.Part](double done) { *part = done; };
        const auto start = std::chrono::steady_clock::now();
        const HttpResponse answer = SendAndWait(std::move(request), attempt.Stop);
        if (answer.Status == 404) return {Failure::Kind::NotThere, file.Path + " is not there any more"};
        if (!answer.IsSuccess()) {
            const std::string status = "the server answered " + std::to_string(answer.Status);
            const bool isTimeOut = !answer.Status && std::chrono::steady_clock::now() - start >= patience;
            failure = {Failure::Kind::NoAnswer, file.Path + ": " + (answer.Status ? status : answer.Error), isTimeOut};
        } else if (AssetFile::HashOf(answer.Body) != file.Hash) {
            failure = {Failure::Kind::Broken, file.Path + " arrived broken"};
        } else {
            try {
                Keep(file, answer.Body);
                return {};
            } catch (const std::exception& error) {
                return {Failure::Kind::NoRoom, error.what()};
            }
        }
    }
    return failure;
}

AssetFiles::Failure AssetFiles::Place::Bring(const AssetFile& file, const Attempt* attempt) {
    const Attempt present = attempt ? *attempt : Attempt();
    std::unique_lock lock(Lock);
    State& state = Files[file.Hash];
    if (!Changed.wait(lock, present.Stop, [&] { return state.Stage != Stage::Busy; })) return GivenUp(file);
    if (state.Stage == Stage::Here || (state.Stage == Stage::Failed && !attempt)) return state.Failure;
    state.Stage = Stage::Busy;
    lock.unlock();

    Failure failure;
    const std::optional<std::string> kept = Core::TryReadFile(Kept(file));
    if (!kept || AssetFile::HashOf(*kept) != file.Hash) failure = Download(file, present);
    // What was given up may be asked for again.
    const bool isGivenUp = failure && present.Stop.stop_requested();
    if (failure && !isGivenUp) Core::LogError(failure.Reason);
    lock.lock();
    state = {isGivenUp ? Stage::Unknown
             : failure ? Stage::Failed
                       : Stage::Here,
             failure, std::chrono::steady_clock::now()};
    lock.unlock();
    Changed.notify_all();
    return failure;
}

std::string AssetFiles::PathOf(const std::string& path) {
    const std::shared_ptr<Place> place = Now();
    const AssetFile* const file = place->Find(path);
    return file && !place->Bring(*file) ? place->Kept(*file) : path;
}

std::string AssetFiles::Read(const AssetFile& file) { return Core::ReadFile(PathOf(Now()->Content + "/" + file.Path)); }

std::string AssetFiles::ViewBoxOf(const std::string& path) {
    const std::shared_ptr<Place> place = Now();
    const AssetFile* const file = place->Find(path);
    if (file && !file->ViewBox.empty()) return file->ViewBox;
    return AssetFile::ViewBoxOf(Core::TryReadFile(PathOf(path)).value_or(""));
}

bool AssetFiles::IsHere(const std::string& path) {
    const std::shared_ptr<Place> place = Now();
    const AssetFile* const file = place->Find(path);
    if (!file) return true;
    {
        const std::scoped_lock lock(place->Lock);
        Place::State& state = place->Files[file->Hash];
        // A host that did not answer may do so by now.
        constexpr std::chrono::seconds pause(10);
        const bool isLost = state.Stage == Place::Stage::Failed && state.Failure.What == Failure::Kind::NoAnswer;
        if (isLost && std::chrono::steady_clock::now() - state.Time < pause) return false;
        if (!isLost && state.Stage != Place::Stage::Unknown)
            return state.Stage == Place::Stage::Here || state.Stage == Place::Stage::Failed;
        state.Stage = Place::Stage::Asked;
    }
    Workers::RunForHost([place, file] {
        place->Bring(*file);
        World::Post([] { Object::AskForAllLayouts(); });  // pictures have their sizes now
    });
    return false;
}

int64_t AssetFiles::MissingBytes(const AssetFile& file) {
    const std::shared_ptr<Place> place = Now();
    std::error_code failure;
    if (place->Address.empty()) return 0;
    const auto size = std::filesystem::file_size(place->Kept(file), failure);
    return !failure && static_cast<int64_t>(size) == file.Size ? 0 : file.Size;
}

// ---- Several ----

// The threads that fetch a list. They end with it.
class AssetFiles::Fetching {
public:
    Fetching(std::shared_ptr<Place> place, std::vector<AssetFile> files)
        : _place(std::move(place)), _files(std::move(files)), _attempts(_files.size()) {
        for (Place::Attempt& attempt : _attempts) attempt.Stop = _stop.get_token();
        for (const AssetFile& file : _files) _missing.push_back(MissingBytes(file));
        _isDone = std::make_unique<std::atomic<bool>[]>(_files.size());
        // Most files are small, and on a slow line each waits for its answer far longer than it takes to arrive.
        const size_t threads = std::min<size_t>(48, _files.size());
        _working = static_cast<int>(threads);
        for (size_t i = 0; i < threads; ++i) _threads.emplace_back([this] { Work(); });
    }
    ~Fetching() { _stop.request_stop(); }

    bool IsDone() const { return _working == 0; }
    Progress Done() const {
        Progress progress;
        for (size_t i = 0; i < _files.size(); ++i) {
            if (!_missing[i]) continue;
            ++progress.Files;
            progress.FilesDone += _isDone[i];
            progress.Bytes += static_cast<double>(_missing[i]);
            progress.BytesDone += static_cast<double>(_missing[i]) * (_isDone[i] ? 1 : *_attempts[i].Part);
        }
        return progress;
    }
    Failure FirstFailure() {
        const std::scoped_lock lock(_lock);
        return _failure;
    }

private:
    void Work() {
        for (size_t i; !_stop.stop_requested() && (i = _next++) < _files.size();) {
            if (const Failure failure = _place->Bring(_files[i], &_attempts[i])) {
                const std::scoped_lock lock(_lock);
                if (!_failure) _failure = failure;
                _stop.request_stop();
            } else {
                _isDone[i] = true;
            }
        }
        --_working;
    }

    std::shared_ptr<Place> _place;
    std::vector<AssetFile> _files;
    std::vector<Place::Attempt> _attempts;
    std::vector<int64_t> _missing;  // bytes
    std::unique_ptr<std::atomic<bool>[]> _isDone;
    std::atomic<size_t> _next = 0;
    std::atomic<int> _working = 0;
    std::stop_source _stop;
    std::mutex _lock;
    Failure _failure;
    std::vector<std::jthread> _threads;  // last, so that they end first
};

Operation<AssetFiles::Failure> AssetFiles::Fetch(std::vector<AssetFile> files,
                                                 std::function<void(const Progress&)> tell) {
    const std::shared_ptr<Place> place = Now();
    if (place->Address.empty()) files.clear();
    Fetching fetching(place, std::move(files));
    for (bool isDone = false; !isDone;) {
        co_await NextFrame();
        isDone = fetching.IsDone();  // asked first, so that the last thing told is the whole
        if (tell) tell(fetching.Done());
    }
    co_return fetching.FirstFailure();
}

void AssetFiles::RemoveOldFiles() {
    const std::shared_ptr<Place> place = Now();
    std::error_code failure;
    std::set<std::string> wanted;
    for (const AssetFile& file : place->Catalog->Files()) wanted.insert(file.Hash);
    for (const auto& file : std::filesystem::directory_iterator(place->Cache, failure))
        if (!wanted.contains(file.path().filename())) std::filesystem::remove(file, failure);
}

}  // namespace Engine
