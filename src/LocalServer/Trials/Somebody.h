#pragma once
#include "Core/Random.h"
#include "Engine/Routine.h"
#include "LocalServer/Trials/Housekeeping.h"
#include "LocalServer/Trials/Promises.h"
#include "SharedModel/Apis/BattleMessages.h"

namespace LocalServer {

// What somebody does to have more than others who play as much.
enum class Trick { None, SecondAccount, LosesOften, Flees, AsksMost };

struct Habits {
    const char* Kind;
    int Pause = 1;  // days from one evening to the next
    int Fights = 4;
    int LastDay = 10000;                           // since they came
    int AwayFrom = 0, AwayUntil = 0;               // days on which they do something else
    std::optional<LocalServer::Taste> Taste = {};  // or any
    LocalServer::Trick Trick = Trick::None;
    const char* Account = "";  // they begin with
    int Devices = 1;
    bool FoundsFleet = false;  // and saves for it; the others join one

    bool PlaysOn(int day) const {
        return day >= 0 && day <= LastDay && (day < AwayFrom || day >= AwayUntil) && day % Pause == 0;
    }
};

// One of the people who live on a server. All that they do, their games ask for.
class Somebody {
public:
    Somebody(TrialServer& server, PeopleReport& report, const Habits& habits, std::string name);

    const LocalServer::Habits Habits;
    const std::string Name;
    std::vector<WeekTally> Weeks;  // in which they have played

    void Play();  // for an evening
    bool IsPlaying() const { return _evening.IsRunning(); }
    void LoseConnection();
    bool IsKnown() const { return _userId; }
    Player& Me() const { return _server.Realm().PlayerOf(_userId); }

    std::vector<Somebody*> Others;  // whom they can write to
    Somebody* Helper = nullptr;     // the second account, which lives for the first
    Somebody* Master = nullptr;

private:
    // The answer, or none where the server refuses.
    template <class Request>
    std::optional<typename Request::Response> Ask(auto fill) {
        return _dice.OneOf(_games)->Try<Request>(fill, [this](const std::string& refusal) {
            _report.NoteRefusal(refusal);
            _refusal = refusal;
        });
    }
    template <class Request>
    auto Ask() {
        return Ask<Request>([](const Request&) {});
    }
    Engine::WaitFor Pause(double seconds);
    int Today() const { return _server.DaysPassed(); }
    WeekTally& Week() { return Weeks.back(); }

    Engine::Routine SpendEvening();
    void SignIn();
    void ComeAboard();
    void Leave();
    void TakeStock();
    void KeepHouse();
    void NoteIdleness();
    void ReadMails();
    void AskTooMuch();
    void BuyFromMaster();

    void Talk();
    void MeetFleet();
    void FindFleet();
    void WelcomeApplicants();
    void LendAndBorrow();

    void LookAtBattles();
    Engine::Routine Fight();
    bool WouldFlee(const OfflineMatchMakingResponse& found) const;
    Engine::Routine FightLive();
    std::vector<Command> OrdersToLose() const;

    TrialServer& _server;
    PeopleReport& _report;
    Core::Random _dice;
    const LocalServer::Taste _taste;
    std::vector<std::shared_ptr<TrialGame>> _games;
    std::string _refusal;  // the last one
    int _userId = 0;
    int _fights = 0;
    int _raids = 0, _raidsLost = 0;  // that were counted
    bool _hasGoneOn = false;         // this evening, by building, learning or buying
    int _idleEvenings = 0;           // in a row
    std::string _wants;              // most
    Engine::Routine _evening, _fight;
};

}  // namespace LocalServer
