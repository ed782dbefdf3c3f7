/*
 * Runs work for a control and keeps the enabled and executing properties in step with it.
 * execute() counts the run and passes what the work sends on through a subject; when the work
 * ends, the count falls. update() derives both properties from that count and the latest answer of
 * the condition.
 */
#include "platform/core/Command.h"

Ref<Command> Command::withSignal(const Context& owner, Work work, const Signal<bool>& condition) {
    return adopt(::new Command(owner, std::move(work), condition));
}

Ref<Command> Command::withBlock(const Context& owner, Step step, const Signal<bool>& condition) {
    const Work work = [step = std::move(step)](const QVariant& input) {
        step(input);
        return Signal<QVariant>::empty();
    };
    return withSignal(owner, work, condition);
}

Command::Command(const Context& owner, Work work, const Signal<bool>& condition)
    : owner(owner), work(std::move(work)) {
    enabled_ = true;
    condition.subscribe(this, [this](bool now) {
        allowed = now;
        update();
    });
}

Signal<QVariant> Command::execute(const QVariant& input) {
    if (owner.gone()) return Signal<QVariant>::empty();
    if (!allowed) return Signal<QVariant>::withError({"Command", 1, "the command is disabled"});
    const Ref<Command> alive = this;
    // A count, since execute() asks for allowed and not for enabled, so runs can overlap. When the
    // first of two ends, 1 remains and the command is still executing.
    ++running;
    update();
    // Work may send values and end before subscribe() returns, when the caller has no signal yet.
    Subject<QVariant> outcome(nullptr, Subject<QVariant>::Replays);
    const auto finish = [alive] {
        --alive->running;
        alive->update();
    };
    work(input).subscribe(
        nullptr, [outcome](const QVariant& value) mutable { outcome.send(value); },
        [outcome, finish]() mutable {
            // Comes before the outcome, so that whoever hears of the end finds the count already
            // lowered.
            finish();
            outcome.complete();
        },
        [outcome, finish](const Error& error) mutable {
            finish();
            outcome.fail(error);
        });
    return outcome.signal();
}

void Command::update() {
    const bool isRunning = running > 0;
    if (executing() != isRunning) setExecuting(isRunning);
    const bool isEnabled = allowed && !isRunning;
    if (enabled() != isEnabled) setEnabled(isEnabled);
}

#include "moc_Command.cpp"
