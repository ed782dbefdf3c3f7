#pragma once

#include "platform/core/Signal.h"

// What a button of a book's page says, and the event that a tap on it then sends.
struct BDHButtonState {
    enum Event {
        AddToCart = 0,
        Downloading = 1,
        Read = 2,
        Trial = 3,
        Borrow = 4,
        Renew = 5,
        ReadBorrowed = 6,
        BuyWhole = 7,
        PaperTrial = 8,
        ObtainFree = 9,
    };

    static BDHButtonState downloading() { return {"下载中", Downloading}; }

    QString titleText;
    int event = 0;

    QString description() const { return QString("%1 %2").arg(titleText).arg(event); }
};

// The states that one button walks through, such as 全本下载, 阅读, 下载中, 阅读.
class BDHButtonStateMachine : public Object {
    Q_OBJECT
    OBSERVED(int, currentState, setCurrentState)
public:
    using States = QList<BDHButtonState>;
    using State = std::optional<BDHButtonState>; // none outside the list

    static Ref<BDHButtonStateMachine> machineWithStates(const States& states);

    States states;

    State stateAtIndex(qsizetype index) const;
    State current() const { return stateAtIndex(currentState()); }
    State prev() const { return stateAtIndex(currentState() - 1); }
    State next() const { return stateAtIndex(currentState() + 1); }
    State last() const { return stateAtIndex(states.size() - 1); }
    bool isFirst() const { return currentState() == 0; }
    bool isLast() const { return currentState() + 1 == states.size(); }
    bool isDownloading() const { return isDownloading(current()); }

    // They answer the new state; none when there is no such step.
    State advance();
    State fallback();
    State advanceToLast();
    void reset() { setCurrentState(0); }

    // A download that this button has started.
    void downloadStarted();
    void downloadEnded(bool succeeded);

    Signal<int> signalForCurrentState();
    QString description() const;

private:
    static bool isDownloading(const State& state) {
        return state && state->event == BDHButtonState::Downloading;
    }
};

using ButtonMachine = Ref<BDHButtonStateMachine>;

// A button without a machine isn't shown. A paper book has its trial as `read` and its cart as `download`.
struct ActionButtons {
    ButtonMachine read, download, borrow;
};
