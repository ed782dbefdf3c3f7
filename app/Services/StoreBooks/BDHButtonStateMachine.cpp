/*
 * Moves a button along a fixed list of states by changing an observed index. Single steps that
 * would leave the list change nothing and answer none. The download events are built on these
 * steps and look at the neighbouring state first.
 */
#include "app/Services/StoreBooks/BDHButtonStateMachine.h"

#include "platform/core/Log.h"

ButtonMachine BDHButtonStateMachine::machineWithStates(const States& states) {
    const auto machine = make<BDHButtonStateMachine>();
    machine->states = states;
    return machine;
}

BDHButtonStateMachine::State BDHButtonStateMachine::stateAtIndex(qsizetype index) const {
    if (index < 0 || index >= states.size()) return {};
    return states[index];
}

BDHButtonStateMachine::State BDHButtonStateMachine::advance() {
    if (!next()) return {};
    setCurrentState(currentState() + 1);
    return current();
}

BDHButtonStateMachine::State BDHButtonStateMachine::fallback() {
    if (isFirst()) return {};
    setCurrentState(currentState() - 1);
    return current();
}

BDHButtonStateMachine::State BDHButtonStateMachine::advanceToLast() {
    setCurrentState(states.size() - 1);
    return current();
}

// With 全本下载, 阅读, 下载中, 阅读 this does nothing at 0 and moves from 1 to 2. A repeated call at 2 finds
// no downloading state next and changes nothing.
void BDHButtonStateMachine::downloadStarted() {
    if (isDownloading(next())) advance();
}

// From 2 in that list, success leads to 3 and failure back to 1. Success jumps from whatever state
// is current, while a failure outside the downloading state is ignored.
void BDHButtonStateMachine::downloadEnded(bool succeeded) {
    LogVerbose("download %1", succeeded ? "success" : "failed");
    if (succeeded)
        advanceToLast();
    else if (isDownloading())
        fallback();
}

Signal<int> BDHButtonStateMachine::signalForCurrentState() {
    return valuesOf(this, "currentState").map([](const QVariant& index) { return index.toInt(); });
}

QString BDHButtonStateMachine::description() const {
    QStringList parts;
    for (const BDHButtonState& state : states)
        parts << state.description();
    return parts.join(", ");
}

#include "moc_BDHButtonStateMachine.cpp"
