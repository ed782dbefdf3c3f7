/*
 * Builds streams of values that can be chained. A Signal holds only a function that starts the
 * work; subscribe() runs it and puts a Link between the source and the listener's callbacks.
 * Values pass through Link::next(), and every ending, be it completion, failure or cancelling,
 * through Link::end(), where the first one wins. Operators such as map() and changes() return a
 * new Signal that subscribes to its source without a context, so the context given at the end of
 * the chain decides, and ending there cancels link by link back to the source.
 */
#pragma once

#include "platform/core/Context.h"
#include "platform/core/Error.h"
#include "platform/core/Properties.h"
#include "platform/core/Queue.h"
#include "platform/core/Subscription.h"

#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <tuple>

// What a start function gets from subscribe() has all three functions set, so it may call them
// without a check; Link looks for the ones the listener left empty.
template <typename T>
struct Receiver {
    std::function<void(const T&)> next;
    std::function<void()> completed;
    std::function<void(const Error&)> failed;
};

// Values over time, ended by completion or by an error. Each subscription starts the signal's work anew.
template <typename T>
class Signal {
public:
    using Start = std::function<Subscription(const Receiver<T>&)>;

    Signal() = default; // says nothing and never ends
    explicit Signal(Start start) : start(std::make_shared<Start>(std::move(start))) {}

    // Sends and completes while subscribe() is still running, so the callbacks are through before
    // the caller has the Subscription in hand.
    static Signal just(const T& value) {
        return Signal([value](const Receiver<T>& receiver) {
            receiver.next(value);
            receiver.completed();
            return Subscription();
        });
    }
    static Signal empty() {
        return Signal([](const Receiver<T>& receiver) {
            receiver.completed();
            return Subscription();
        });
    }
    static Signal withError(const Error& error) {
        return Signal([error](const Receiver<T>& receiver) {
            receiver.failed(error);
            return Subscription();
        });
    }

    // Listens until the signal ends, the context goes, or the subscription is cancelled.
    Subscription subscribe(const Context& context, std::function<void(const T&)> next,
                           std::function<void()> completed = {},
                           std::function<void(const Error&)> failed = {}) const {
        if (!start) return {};
        const auto link = std::make_shared<Link>();
        link->context = context;
        link->receiver = {std::move(next), std::move(completed), std::move(failed)};
        // The source may send, or even end, before hold() gets its subscription; the link is
        // therefore filled in before the start function runs.
        link->hold((*start)({
            [link](const T& value) { link->next(value); },
            [link] {
                link->end([](const Receiver<T>& receiver) {
                    if (receiver.completed) receiver.completed();
                });
            },
            [link](const Error& error) {
                link->end([&](const Receiver<T>& receiver) {
                    if (receiver.failed) receiver.failed(error);
                });
            },
        }));
        // The source keeps the link; whoever may cancel it does not, or a chain of signals would hold itself.
        return Subscription([weak = std::weak_ptr(link)] {
            if (const auto link = weak.lock()) link->end([](const Receiver<T>&) {});
        });
    }

    template <typename F>
    auto map(F f) const {
        using Result = std::decay_t<std::invoke_result_t<F, T>>;
        return derived<Result>(
            [f](const T& value, const Receiver<Result>& receiver) { receiver.next(f(value)); });
    }
    template <typename F>
    Signal filter(F f) const {
        return derived<T>([f](const T& value, const Receiver<T>& receiver) {
            if (f(value)) receiver.next(value);
        });
    }
    // Leaves out a value that equals the one before.
    Signal changes() const {
        return Signal([source = *this](const Receiver<T>& receiver) {
            // Made inside the start function, so that each subscription compares with its own last
            // value. It begins empty, which equals no value, so the first one passes: 3, 3, 4, 3
            // comes out as 3, 4, 3.
            auto last = std::make_shared<std::optional<T>>();
            return source.subscribe(
                nullptr,
                [receiver, last](const T& value) {
                    if (*last == value) return;
                    *last = value;
                    receiver.next(value);
                },
                receiver.completed, receiver.failed);
        });
    }
    Signal skip(int count) const {
        return Signal([source = *this, count](const Receiver<T>& receiver) {
            // With a count of 2, the values 5, 6, 7 find 2, 1 and 0 left, and only 7 goes on. A
            // count of zero or less leaves out nothing.
            auto left = std::make_shared<int>(count);
            return source.subscribe(
                nullptr, [receiver, left](const T& value) { (*left)-- > 0 ? void() : receiver.next(value); },
                receiver.completed, receiver.failed);
        });
    }
    Signal onMainThread() const {
        return Signal([source = *this](const Receiver<T>& receiver) {
            return source.subscribe(
                nullptr, [receiver](const T& value) { mainQueueNow(nullptr, [=] { receiver.next(value); }); },
                [receiver] { mainQueueNow(nullptr, receiver.completed); },
                [receiver](const Error& error) { mainQueueNow(nullptr, [=] { receiver.failed(error); }); });
        });
    }

    // Sets the object's property to every value, for as long as the object lives.
    Subscription bindTo(Object* object, const QString& property) const {
        // The object is also the context, so the link asks whether it is gone before the raw
        // pointer is used.
        return subscribe(object, [object, property](const T& value) {
            object->setValueForKeyPath(QVariant::fromValue(value), property);
        });
    }

private:
    // One subscription: what the source calls, and what stops the source.
    struct Link {
        // Guards ended, receiver and source. No callback runs while it is held, so a listener may
        // cancel or cause another value from within its callback.
        std::mutex mutex;
        bool ended = false;
        Context context;
        Receiver<T> receiver;
        Subscription source;

        void next(const T& value) {
            // A copy, because end() may empty the receiver while the call is still running, even
            // from inside that call.
            std::function<void(const T&)> call;
            {
                std::lock_guard lock(mutex);
                if (!ended) call = receiver.next;
            }
            // That the context has gone is noticed when the next value or ending comes; a value
            // then ends the link and stops the source without telling the listener.
            if (context.gone())
                end([](const Receiver<T>&) {});
            else if (call)
                call(value);
        }

        template <typename Last>
        void end(Last last) {
            Receiver<T> released;
            Subscription stop;
            {
                std::lock_guard lock(mutex);
                // Completion, failure and cancelling may race; whoever sets the flag first does
                // the rest, and the others return.
                if (std::exchange(ended, true)) return;
                // Taken out under the lock but released after it, since destroying the callbacks
                // may run code that comes back to this link.
                std::swap(released, receiver);
                std::swap(stop, source);
            }
            if (!context.gone()) last(released);
            stop.cancel();
        }

        void hold(Subscription subscription) {
            {
                std::lock_guard lock(mutex);
                if (!ended) {
                    source = std::move(subscription);
                    return;
                }
            }
            subscription.cancel(); // it ended while it started
        }
    };

    // f decides what goes on to the receiver, if anything; completion and failure pass unchanged.
    template <typename Result, typename F>
    Signal<Result> derived(F f) const {
        return Signal<Result>([source = *this, f](const Receiver<Result>& receiver) {
            return source.subscribe(
                nullptr, [receiver, f](const T& value) { f(value, receiver); }, receiver.completed,
                receiver.failed);
        });
    }

    std::shared_ptr<Start> start;
};

// Every set of a property along a key path, the current value first; completes when the object goes.
inline Signal<QVariant> valuesOf(Object* object, const QString& keyPath) {
    return Signal<QVariant>([watched = QPointer(object), keyPath](const Receiver<QVariant>& receiver) {
        if (!watched) {
            receiver.completed();
            return Subscription();
        }
        // Completing runs Link::end(), which cancels the subscription made below, so the
        // connection and the observation go together. The connection has no receiving object and
        // is cut by hand.
        const auto end = QObject::connect(watched, &QObject::destroyed, receiver.completed);
        auto values = observe(watched, keyPath, nullptr, receiver.next);
        return Subscription([end, values]() mutable {
            QObject::disconnect(end);
            values.cancel();
        });
    });
}

// Sends the latest value of every signal whenever one of them sends, once all have sent.
template <typename... Ts>
Signal<std::tuple<Ts...>> latest(const Signal<Ts>&... signals_) {
    using Values = std::tuple<Ts...>;
    return Signal<Values>([=](const Receiver<Values>& receiver) {
        struct State {
            std::mutex mutex;
            std::tuple<std::optional<Ts>...> values;
            // Counts the signals that haven't completed. A failure isn't counted: it passes
            // straight on and ends the whole, which cancels the others.
            size_t open = sizeof...(Ts);
        };
        const auto state = std::make_shared<State>();
        const auto listen = [&]<size_t index>(const auto& signal, std::integral_constant<size_t, index>) {
            return signal.subscribe(
                nullptr,
                [=](const auto& value) {
                    std::optional<Values> all;
                    {
                        std::lock_guard lock(state->mutex);
                        std::get<index>(state->values) = value;
                        std::apply(
                            [&](const auto&... each) {
                                // Needs a value in every slot. With two signals, 1 from the first
                                // sends nothing, then x from the second sends (1, x), and 2 from
                                // the first sends (2, x).
                                if ((each && ...)) all.emplace(*each...);
                            },
                            state->values);
                    }
                    if (all) receiver.next(*all);
                },
                [=] {
                    std::unique_lock lock(state->mutex);
                    const bool last = --state->open == 0;
                    lock.unlock();
                    if (last) receiver.completed();
                },
                receiver.failed);
        };
        auto subscriptions = [&]<size_t... indexes>(std::index_sequence<indexes...>) {
            return std::vector<Subscription>{listen(signals_, std::integral_constant<size_t, indexes>())...};
        }
        (std::index_sequence_for<Ts...>());
        return Subscription([subscriptions]() mutable {
            for (Subscription& subscription : subscriptions)
                subscription.cancel();
        });
    });
}
