#pragma once

#include "platform/core/Subject.h"

// Work that a control starts, with whatever input the control hands over (often a Tuple).
// While it runs, or while its condition says no, it is not enabled, and controls bound to it don't react.
class Command : public Object {
    Q_OBJECT
    OBSERVED(bool, enabled, setEnabled)
    OBSERVED(bool, executing, setExecuting)
public:
    using Work = std::function<Signal<QVariant>(const QVariant& input)>;
    using Step = std::function<void(const QVariant& input)>;

    // Once its owner has gone a command does nothing; nullptr stands for work that outlives every page.
    static Ref<Command> withSignal(const Context& owner, Work work,
                                   const Signal<bool>& condition = Signal<bool>::just(true));
    // For work that is done when the block returns.
    static Ref<Command> withBlock(const Context& owner, Step step,
                                  const Signal<bool>& condition = Signal<bool>::just(true));

    // Starts the work at once, also from inside the command's own work, and answers what it sends.
    // While the condition says no, it fails with the domain "Command".
    Signal<QVariant> execute(const QVariant& input = {});

private:
    Command(const Context& owner, Work work, const Signal<bool>& condition);
    void update();

    Context owner;
    Work work;
    bool allowed = true;
    int running = 0;
};
