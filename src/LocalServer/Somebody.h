#pragma once
#include "Core/Random.h"
#include "Engine/Routine.h"
#include "LocalServer/Promises.h"
#include "LocalServer/TrialServer.h"
#include "SharedModel/Apis/BattleMessages.h"

namespace LocalServer {

// What somebody does to have more than others who play as much.
enum class Trick { None, SecondAccount, LosesOften, StaysSmall, Flees, AsksMost };

struct Habits {
    const char* Kind;
    int Pause = 1;  // days from one evening to the next
    int Fights = 5;
    int LastDay = 10000;              // since they came
    int AwayFrom = 0, AwayUntil = 0;  // days on which they do something else
    LocalServer::Trick Trick = Trick::None;
    const char* Account = "";  // they begin with
    int Devices = 1;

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

    void Play();  // for an evening
    void LoseConnection();
    bool IsPlaying() const { return _evening.IsRunning(); }
    bool IsKnown() const { return _userId; }
    Player& Me() const { return _server.Realm().PlayerOf(_userId); }
    std::vector<WeekTally> Weeks;  // in which they have played

    // Whom they can write to, and who plays a second account with them.
    std::vector<Somebody*> Others;
    Somebody* Helper = nullptr;

private:
    template <class Request>
    typename Request::Response Ask(Request request) {
        auto response = _dice.OneOf(_games)->Ask(std::move(request));
        if (!response.IsSuccess()) _report.NoteRefusal(Request::Route.Url, response.ErrorMessage);
        return response;
    }
    Engine::WaitFor Pause(double seconds);
    int Today() const { return _server.DaysPassed(); }

    Engine::Routine SpendEvening();
    void SignIn();
    void ComeAboard();
    void ReadMails();
    void CollectRewards();
    void KeepHouse();
    void GoToMarket();
    void Buy();
    void Sell();
    void Talk();
    void MeetFleet();
    void FindFleet();
    void WelcomeApplicants();
    void LendAndBorrow();
    void Travel();
    void TakeStock(bool isFirst);

    Engine::Routine Fight();
    Engine::Routine FightLive();
    ManualCommandBook OrdersToLose() const;

    TrialServer& _server;
    PeopleReport& _report;
    Core::Random _dice;
    std::vector<std::shared_ptr<TrialGame>> _games;
    int _userId = 0;
    int _fights = 0;
    int _raids = 0, _raidsLost = 0;  // of which they know
    Engine::Routine _evening, _fight;
};

}  // namespace LocalServer
