#pragma once

#include "platform/core/Context.h"
#include "platform/core/Error.h"
#include "platform/core/Queue.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <type_traits>
#include <vector>

struct Nothing {}; // the value of a task that only ends

// Why a task failed. The tasks that pass it on share it.
struct TaskFailure {
    explicit TaskFailure(const Error& error) : error(error) {}

    const Error error;
    std::atomic<bool> isTaken = false, isWatched = false;
};

// The outcome of work that takes time. It ends once: with a value, an error, or cancelled.
// Copies are the same task. Continuations run at once on the thread that ends it, or on the caller's when it
// has ended already; one whose context has gone is dropped, and the task that it promised is cancelled.
//
// Whoever tells the user of a failure takes it with takeError(). See tellUnlessTaken for one that nobody
// takes.
template <typename T = Nothing>
class AsyncTask {
public:
    using Value = T;

    AsyncTask() : state(std::make_shared<State>()) {} // ends with complete, fail or cancel

    static AsyncTask withValue(T value) {
        AsyncTask task;
        task.complete(std::move(value));
        return task;
    }
    static AsyncTask withError(const Error& error) {
        AsyncTask task;
        task.fail(error);
        return task;
    }
    static AsyncTask cancelled() {
        AsyncTask task;
        task.cancel();
        return task;
    }
    // Runs f on the queue; its value, or the task that it answers, decides the outcome.
    template <typename F>
    static AsyncTask on(Queue& queue, F f) {
        AsyncTask task;
        queue.async([task, f = std::move(f)]() mutable { task.take(f); });
        return task;
    }
    // Ends on the main thread once the time has passed.
    static AsyncTask delay(double seconds, T value = {}) {
        AsyncTask task;
        mainQueueAfter(seconds, nullptr, [task, value]() mutable { task.complete(value); });
        return task;
    }

    // The first of these decides; the later ones answer false and change nothing.
    bool complete(T value = {}) {
        return end([&](State& state) { state.value.emplace(std::move(value)); });
    }
    bool fail(const Error& error) { return failWith(error ? std::make_shared<TaskFailure>(error) : nullptr); }
    bool cancel() {
        return end([](State&) {});
    }
    // Takes over the outcome of another task.
    void follow(const AsyncTask& other) {
        endAfter(other, [task = *this](const AsyncTask& other) mutable {
            other.succeeded() ? task.complete(other.result()) : task.failLike(other);
        });
    }

    // Asks the work behind the task to give up, also through continuations. The work says how it then ends.
    void stop() const {
        if (const Block giveUp = read([](const State& state) { return state.giveUp; })) giveUp();
    }
    void onStop(Block giveUp) {
        std::lock_guard lock(state->mutex);
        if (!state->ended) state->giveUp = std::move(giveUp);
    }

    bool isCompleted() const {
        return read([](const State& state) { return state.ended; });
    }
    bool succeeded() const {
        return read([](const State& state) { return state.value.has_value(); });
    }
    bool isCancelled() const {
        return read([](const State& state) { return state.ended && !state.value && !state.failure; });
    }
    T result() const { // an empty value unless it succeeded
        return read([](const State& state) { return state.value ? *state.value : T{}; });
    }
    Error error() const {
        const auto failure = read([](const State& state) { return state.failure; });
        return failure ? failure->error : Error();
    }
    // The error for whoever shows it, or knows that there is nothing to tell. Nobody else tells of it then.
    Error takeError() const {
        if (const auto failure = read([](const State& state) { return state.failure; }))
            failure->isTaken = true;
        return error();
    }

    // Should this task fail, or one that continues it, and nobody take the error, then tell gets it on the
    // main thread once the event at hand is over.
    using Tell = void (*)(const Error& error);
    void tellUnlessTaken(Tell tell) const {
        {
            std::lock_guard lock(state->mutex);
            state->tell = tell;
        }
        watchFailure();
    }

    // Continues with the value: f(value). An error or a cancellation passes through.
    template <typename F>
    auto then(const Context& context, F f) const {
        return continued<std::invoke_result_t<F, T>>(
            context, [f = std::move(f)](const AsyncTask& task) mutable { return f(task.result()); },
            [](const AsyncTask& task) { return task.succeeded(); });
    }
    // Continues however the task ended: f(task).
    template <typename F>
    auto continueWith(const Context& context, F f) const {
        return continued<std::invoke_result_t<F, AsyncTask>>(context, std::move(f),
                                                             [](const AsyncTask&) { return true; });
    }
    // Continues when the task failed or was cancelled: f(task), which may answer another value. A value
    // passes through.
    template <typename F>
    AsyncTask continueWithError(const Context& context, F f) const {
        AsyncTask next;
        next.endAfter(*this, [next, context, f = std::move(f)](const AsyncTask& task) mutable {
            if (task.succeeded())
                next.complete(task.result());
            else if (context.gone())
                next.cancel();
            else if constexpr (std::is_void_v<std::invoke_result_t<F, AsyncTask>>) {
                f(task);
                next.follow(task);
            } else
                next.take([&] { return f(task); });
        });
        return next;
    }
    // The same outcome, delivered on the main thread.
    AsyncTask onMainThread() const {
        AsyncTask next;
        next.endAfter(*this, [next](const AsyncTask& task) {
            mainQueueNow(nullptr, [task, next]() mutable { next.follow(task); });
        });
        return next;
    }

    // The same outcome without its value.
    AsyncTask<Nothing> withoutValue() const {
        return then(nullptr, [](const T&) {});
    }

    // Under which the request behind this task can be cancelled; null when there is none.
    QString requestIdentifer() const {
        return read([](const State& state) { return state.requestIdentifer; });
    }
    void setRequestIdentifer(const QString& identifier) {
        std::lock_guard lock(state->mutex);
        state->requestIdentifer = identifier;
    }

    friend bool operator==(const AsyncTask& a, const AsyncTask& b) { return a.state == b.state; }

private:
    template <typename>
    friend class AsyncTask;

    // Gets the ended task. Keeping it instead would let neither go, should the task never end.
    using Continuation = std::function<void(const AsyncTask&)>;

    struct State {
        mutable std::mutex mutex;
        bool ended = false;
        std::optional<T> value;
        std::shared_ptr<TaskFailure> failure;
        Tell tell = nullptr;
        QString requestIdentifer;
        Block giveUp;
        std::vector<Continuation> continuations;
    };

    explicit AsyncTask(std::shared_ptr<State> state) : state(std::move(state)) {}

    // Continues another task: f(other), which ends this one, runs when that has ended.
    template <typename U, typename F>
    void endAfter(const AsyncTask<U>& other, F f) {
        onStop([watched = std::weak_ptr(other.state)] {
            if (const auto state = watched.lock()) AsyncTask<U>(state).stop();
        });
        other.whenEnded([task = *this, f = std::move(f)](const AsyncTask<U>& other) mutable {
            if (const Tell tell = other.read([](const auto& state) { return state.tell; }))
                task.tellUnlessTaken(tell);
            f(other);
        });
    }

    bool failWith(const std::shared_ptr<TaskFailure>& failure) {
        if (!end([&](State& state) { state.failure = failure; })) return false;
        watchFailure();
        return true;
    }
    template <typename U>
    bool failLike(const AsyncTask<U>& other) { // or is cancelled as that was
        return failWith(other.read([](const auto& state) { return state.failure; }));
    }
    void watchFailure() const {
        const auto [failure, tell] =
            read([](const State& state) { return std::pair(state.failure, state.tell); });
        if (!failure || !tell || failure->isWatched.exchange(true)) return;
        mainQueue(nullptr, [failure, tell] {
            if (!failure->isTaken) tell(failure->error);
        });
    }

    template <typename Result>
    struct Following {
        using Task = AsyncTask<Result>;
    };
    template <typename Result>
    struct Following<AsyncTask<Result>> {
        using Task = AsyncTask<Result>;
    };

    template <typename F>
    auto read(F f) const {
        std::lock_guard lock(state->mutex);
        return f(*state);
    }

    template <typename F>
    bool end(F set) {
        std::vector<Continuation> continuations;
        {
            std::lock_guard lock(state->mutex);
            if (state->ended) return false;
            set(*state);
            state->ended = true;
            continuations.swap(state->continuations);
        }
        const AsyncTask self = *this; // whose owner a continuation may delete
        for (const Continuation& next : continuations)
            next(self);
        return true;
    }

    void whenEnded(Continuation f) const {
        {
            std::lock_guard lock(state->mutex);
            if (!state->ended) {
                state->continuations.push_back(std::move(f));
                return;
            }
        }
        f(AsyncTask(*this));
    }

    // Ends with what f answers: nothing, a value, or a task to follow.
    template <typename F>
    void take(F&& f) {
        using Result = std::invoke_result_t<F>;
        if constexpr (std::is_void_v<Result>) {
            f();
            complete();
        } else if constexpr (std::is_same_v<Result, AsyncTask>)
            follow(f());
        else
            complete(f());
    }

    template <typename Result, typename F, typename Wanted>
    auto continued(const Context& context, F f, Wanted wanted) const {
        using Next = typename Following<std::conditional_t<std::is_void_v<Result>, Nothing, Result>>::Task;
        Next next;
        next.endAfter(*this, [next, context, f = std::move(f), wanted](const AsyncTask& task) mutable {
            if (!wanted(task))
                next.failLike(task);
            else if (context.gone())
                next.cancel();
            else
                next.take([&] { return f(task); });
        });
        return next;
    }

    std::shared_ptr<State> state;
};
