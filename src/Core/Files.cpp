#include "Core/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <stdexcept>

namespace Core {

namespace {

struct File {
    File(const std::string& path, int flags, mode_t mode = 0) : Number(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~File() {
        if (Number >= 0) close(Number);
    }
    int Number;
};

std::runtime_error Failure(const std::string& path) { return std::runtime_error(path + ": " + std::strerror(errno)); }

}  // namespace

std::optional<std::string> TryReadFile(const std::string& path) {
    const File file(path, O_RDONLY);
    struct stat about{};
    if (file.Number < 0 || fstat(file.Number, &about) != 0) return std::nullopt;
    std::string content(static_cast<size_t>(about.st_size), '\0');
    size_t done = 0;
    while (done < content.size()) {
        const ssize_t count = read(file.Number, content.data() + done, content.size() - done);
        if (count < 0) return std::nullopt;
        if (count == 0) break;
        done += static_cast<size_t>(count);
    }
    content.resize(done);
    return content;
}

std::string ReadFile(const std::string& path) {
    errno = 0;
    if (std::optional<std::string> content = TryReadFile(path)) return std::move(*content);
    throw Failure(path);
}

static void Fill(const std::string& path, std::string_view content, mode_t mode) {
    const File file(path, O_WRONLY | O_CREAT | O_TRUNC, mode);
    if (file.Number < 0) throw Failure(path);
    while (!content.empty()) {
        const ssize_t count = write(file.Number, content.data(), content.size());
        if (count < 0) throw Failure(path);
        content.remove_prefix(static_cast<size_t>(count));
    }
    if (fsync(file.Number) != 0) throw Failure(path);
}

// Another game may write the same file at the same time.
static std::string Beside(const std::string& path) { return path + "." + std::to_string(getpid()) + ".new"; }

static void Write(const std::string& path, std::string_view content, mode_t mode) {
    const std::filesystem::path folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder);
    const std::string beside = Beside(path);
    try {
        Fill(beside, content, mode);
        if (rename(beside.c_str(), path.c_str()) != 0) throw Failure(path);
    } catch (...) {
        unlink(beside.c_str());  // on a full disk above all
        throw;
    }
}

void WriteFile(const std::string& path, std::string_view content) { Write(path, content, 0644); }
void WritePrivateFile(const std::string& path, std::string_view content) {
    std::filesystem::remove(Beside(path));  // what lies there may be open to others
    Write(path, content, 0600);
}

}  // namespace Core
