/*
 * Sets up the surroundings of a trial, clears them away again, and spreads work over child
 * processes. TrialGround makes a temporary folder, loads the designs and changes the process-wide
 * services until it is destroyed. InProcesses forks one child for each share, which sends its text
 * back through a pipe.
 */
#include "LocalServer/Trials/TrialWorld.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "Core/Files.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/World.h"

namespace LocalServer {

static std::string NewFolder() {
    // mkdtemp writes the final name over the six X, so it needs a string it can change.
    std::string pattern = std::filesystem::temp_directory_path() / "trial-XXXXXX";
    Require(mkdtemp(pattern.data()), "There is no place for a world.");
    return pattern;
}

TrialGround::TrialGround(const std::string& assets) : _folder(NewFolder()) {
    LoadWorld(assets + "/designs");
    Services().Client = std::make_shared<Speaker>(Core::FromJson<Setting>(Core::ReadFile(assets + "/settings.json")));
    Services().Treasury = std::make_shared<Till>();
}

TrialGround::~TrialGround() {
    // _before was copied before the constructor's body changed the services. Members of derived
    // classes, such as a realm or a server, are already destroyed here, so they no longer use the
    // folder.
    Services() = _before;
    std::filesystem::remove_all(_folder);
}

bool IsGun(const Room& room) { return room.RoomType() == RoomType::Weapon || room.RoomType() == RoomType::Carrier; }

std::vector<const ShipDesign*> FirstHulls() {
    std::vector<const ShipDesign*> hulls;
    for (const ShipDesign* hull : ShipDesign::AllDesignsList())
        if (hull->ShipLevel == 1 && hull->ShipType == ShipType::Player && hull->RaceId) hulls.push_back(hull);
    return hulls;
}

// ---- Processes ----

namespace {

struct Program {
    int Id, Output;
};

}  // namespace

// It writes what it found and ends.
static Program Begin(const std::function<std::string(int share)>& work, int share) {
    int ends[2];
    Require(pipe(ends) == 0, "There is no pipe.");
    const int id = fork();
    Require(id >= 0, "There is no process.");
    if (id > 0) {
        // While the parent held this end open, read in Await would never see the end of the text.
        close(ends[1]);
        return {id, ends[0]};
    }
    // Stays 1 unless the work returns and its whole text is written.
    int status = 1;
    try {
        const std::string text = work(share);
        status = write(ends[1], text.data(), text.size()) != static_cast<ssize_t>(text.size());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    // Ends the child without running the destructors of the caller's objects, which could remove a
    // folder the parent still uses.
    _exit(status);
}

// All that the program writes until its end.
static std::string Await(const Program& program) {
    std::string text;
    char buffer[65536];
    // Reading comes before waitpid, because a child with more text than the pipe holds cannot end
    // until somebody reads it.
    for (ssize_t count; (count = read(program.Output, buffer, sizeof buffer)) > 0;)
        text.append(buffer, static_cast<size_t>(count));
    close(program.Output);
    int status;
    waitpid(program.Id, &status, 0);
    Require(status == 0, "A fight broke off.");
    return text;
}

std::vector<std::string> InProcesses(int processes, const std::function<std::string(int share)>& work) {
    std::vector<Program> programs;
    // All are started before the first is awaited, so they run side by side; the texts still come
    // in the order of the shares.
    for (int share = 0; share < processes; ++share) programs.push_back(Begin(work, share));
    std::vector<std::string> texts;
    for (const Program& program : programs) texts.push_back(Await(program));
    return texts;
}

}  // namespace LocalServer
