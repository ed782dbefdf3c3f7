/*
 * Hands each value sent to it to a list of receivers kept in shared state. signal() returns a
 * Signal whose start function calls listen(), which adds a numbered entry and returns the
 * Subscription that takes it out again. send() copies the list and end() takes it away, both under
 * the lock, and then they call the receivers without it, so these may subscribe, cancel or send
 * themselves. Once ended, the subject drops further values and tells late subscribers how it
 * ended.
 */
#pragma once

#include "platform/core/Signal.h"

// A signal that is fed by hand. Copies are the same subject. With an owner it completes when the owner goes.
template <typename T>
class Subject {
public:
    enum Memory { Forgets, Replays }; // whether late subscribers first hear the latest value

    explicit Subject(const Context& owner = nullptr, Memory memory = Forgets)
        : state(std::make_shared<State>()) {
        state->memory = memory;
        // The connection keeps the state, so receivers hear the end even when no copy of the
        // subject is left.
        if (owner.object())
            QObject::connect(owner.object(), &QObject::destroyed, [state = state] { end(*state, {}); });
    }

    void send(const T& value) {
        std::vector<Entry> listeners;
        {
            std::lock_guard lock(state->mutex);
            if (state->ended) return;
            if (state->memory == Replays) state->latest = value;
            listeners = state->listeners;
        }
        for (const Entry& listener : listeners)
            listener.second.next(value);
    }
    void complete() { end(*state, {}); }
    void fail(const Error& error) { end(*state, error); }

    Signal<T> signal() const {
        return Signal<T>([state = state](const Receiver<T>& receiver) { return listen(state, receiver); });
    }

private:
    using Entry = std::pair<int, Receiver<T>>;

    struct State {
        std::mutex mutex;
        Memory memory = Forgets;
        std::optional<T> latest;
        bool ended = false;
        Error error;
        int lastNumber = 0;
        std::vector<Entry> listeners;
    };

    // An Error that tests false means completion, which is why complete() passes an empty one.
    static void finish(const Receiver<T>& receiver, const Error& error) {
        error ? receiver.failed(error) : receiver.completed();
    }

    static void end(State& state, const Error& error) {
        std::vector<Entry> listeners;
        {
            std::lock_guard lock(state.mutex);
            if (std::exchange(state.ended, true)) return;
            state.error = error;
            listeners.swap(state.listeners);
        }
        for (const Entry& listener : listeners)
            finish(listener.second, error);
    }

    static Subscription listen(const std::shared_ptr<State>& state, const Receiver<T>& receiver) {
        std::unique_lock lock(state->mutex);
        const auto latest = state->latest;
        const bool ended = state->ended;
        // Entries are found by number, as positions shift when others leave.
        const int number = ++state->lastNumber;
        if (!ended) state->listeners.emplace_back(number, receiver);
        lock.unlock();

        // On an ended subject that replays, a newcomer hears the latest value first and then the
        // ending.
        if (latest) receiver.next(*latest);
        if (ended) {
            // The error can be read without the lock here: it is set together with ended and not
            // changed again.
            finish(receiver, state->error);
            return {};
        }
        return Subscription([weak = std::weak_ptr(state), number] {
            const auto state = weak.lock();
            if (!state) return;
            std::vector<Entry> dropped; // what it holds ends outside of the lock
            std::lock_guard lock(state->mutex);
            auto& listeners = state->listeners;
            const auto gone = std::find_if(listeners.begin(), listeners.end(),
                                           [&](const Entry& entry) { return entry.first == number; });
            if (gone == listeners.end()) return;
            dropped.push_back(std::move(*gone));
            listeners.erase(gone);
        });
    }

    std::shared_ptr<State> state;
};
