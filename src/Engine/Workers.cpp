#include "Engine/Workers.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Engine {

namespace {

class Pool {
public:
    explicit Pool(unsigned count) {
        for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this] { Work(); });
    }
    ~Pool() { End(); }
    void End() {
        {
            const std::scoped_lock lock(_lock);
            _works.clear();
        }
        _stop.request_stop();
        _threads.clear();  // waits for them
    }
    std::stop_token Stop() const { return _stop.get_token(); }
    void Add(std::function<void()> work) {
        {
            const std::scoped_lock lock(_lock);
            _works.push_back(std::move(work));
        }
        _changed.notify_one();
    }
    void WaitForAll() {
        std::unique_lock lock(_lock);
        _idle.wait(lock, [this] { return _works.empty() && _working == 0; });
    }

private:
    void Work() {
        pthread_setname_np(pthread_self(), "worker");
        while (true) {
            std::unique_lock lock(_lock);
            if (!_changed.wait(lock, Stop(), [this] { return !_works.empty(); })) return;
            std::function<void()> work = std::move(_works.front());
            _works.pop_front();
            ++_working;
            lock.unlock();
            World::Guard("work beside the main thread", work);
            work = nullptr;  // what it held may begin other work as it goes
            lock.lock();
            if (--_working == 0) _idle.notify_all();
        }
    }

    std::mutex _lock;
    std::condition_variable_any _changed, _idle;
    std::deque<std::function<void()>> _works;
    int _working = 0;
    std::stop_source _stop;
    std::vector<std::jthread> _threads;  // last, so that they end first
};

Pool& Computing() {
    static Pool pool(std::max(2u, std::thread::hardware_concurrency() / 2));
    return pool;
}

Pool& WaitingForHosts() {
    static Pool pool(8);
    return pool;
}

}  // namespace

void Workers::Run(std::function<void()> work) { Computing().Add(std::move(work)); }

void Workers::RunForHost(std::function<void()> work) { WaitingForHosts().Add(std::move(work)); }

void Workers::WaitForAll() {
    WaitingForHosts().WaitForAll();
    Computing().WaitForAll();
}

void Workers::End() {
    WaitingForHosts().End();
    Computing().End();
}

std::stop_token Workers::Stop() { return WaitingForHosts().Stop(); }

}  // namespace Engine
