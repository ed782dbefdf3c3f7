/*
 * Checks signals, the subjects that feed them, the commands built on them, and tuples with empty
 * slots. Values are delivered during send() or a property's set, so the results are read straight
 * afterwards without an event loop. A subscription ends by cancelling or with its listener, and a
 * signal completes with the owner or object behind it.
 */
#include "platform/core/Command.h"
#include "platform/core/Tuple.h"

#include <gtest/gtest.h>

namespace {
class Counter : public Object {
    Q_OBJECT
    OBSERVED(int, count, setCount)
};

// Returns what was heard by the time subscribe() is done. The handlers refer to a local list, so
// the signal must deliver all it has at once and nothing later.
QStringList record(const Signal<int>& signal) {
    QStringList heard;
    signal.subscribe(
        nullptr, [&](int value) { heard << QString::number(value); }, [&] { heard << "end"; },
        [&](const Error& error) { heard << error.domain; });
    return heard;
}
}

TEST(Signal, TellsValuesAndItsEnd) {
    EXPECT_EQ(record(Signal<int>::just(3).map([](int value) { return value * 2; })),
              (QStringList{"6", "end"}));
    EXPECT_EQ(record(Signal<int>::withError({"broken"})), QStringList{"broken"});
    EXPECT_EQ(record(Signal<int>::empty()), QStringList{"end"});
}

TEST(Subject, ReachesItsListenersUntilTheyOrItsOwnerGo) {
    auto owner = make<Object>();
    auto listener = make<Object>();
    Subject<int> subject(owner);
    QList<int> heard, odd;
    bool completed = false;
    auto cancelled = subject.signal().subscribe(nullptr, [&](int value) { heard << value; });
    subject.signal().filter([](int value) { return value % 2; }).subscribe(listener, [&](int value) {
        odd << value;
    });
    subject.signal().subscribe(
        nullptr, [](int) {}, [&] { completed = true; });
    subject.send(1);
    subject.send(2);
    subject.send(3);
    cancelled.cancel();
    // One listener has left by cancelling, the other by its end, so neither hears the 5.
    listener = nullptr;
    subject.send(5);
    EXPECT_EQ(heard, (QList<int>{1, 2, 3}));
    EXPECT_EQ(odd, (QList<int>{1, 3}));
    EXPECT_FALSE(completed);
    // The subject completes with its owner. The completion goes to the third subscription, which
    // is still in force.
    owner = nullptr;
    EXPECT_TRUE(completed);
}

TEST(Subject, ReplaysItsLatestValueToLateListeners) {
    Subject<int> subject(nullptr, Subject<int>::Replays);
    subject.send(1);
    subject.send(2);
    subject.complete();
    // A listener that comes after the completion still gets the latest value, 2 but not 1, and
    // then the end.
    EXPECT_EQ(record(subject.signal()), (QStringList{"2", "end"}));
}

TEST(Signal, FollowsPropertiesAndBindsThem) {
    auto source = make<Counter>();
    const auto target = make<Counter>();
    QList<int> changes;
    bool completed = false;
    const auto values = valuesOf(source.get(), "count");
    values.bindTo(target.get(), "count");
    // The values are the starting one, 4, 4 and 5. changes() drops the repeated 4 and skip(1) the
    // starting value, which leaves 4 and 5.
    values.map([](const QVariant& value) { return value.toInt(); })
        .changes()
        .skip(1)
        .subscribe(
            nullptr, [&](int value) { changes << value; }, [&] { completed = true; });
    source->setCount(4);
    source->setCount(4);
    source->setCount(5);
    EXPECT_EQ(target->count(), 5);
    EXPECT_EQ(changes, (QList<int>{4, 5}));
    // No Ref to the source may be held by the signals, or it would live on and the completion
    // would not come.
    source = nullptr;
    EXPECT_TRUE(completed);
}

TEST(Signal, LatestGathersTheNewestOfEach) {
    Subject<int> number;
    Subject<QString> text;
    QStringList heard;
    latest(number.signal(), text.signal()).subscribe(nullptr, [&](const std::tuple<int, QString>& values) {
        heard << QString::number(std::get<0>(values)) + std::get<1>(values);
    });
    // Nothing is heard yet, as the text has no value. "a" completes the first pair, and after that
    // a new value on either side is enough.
    number.send(1);
    text.send("a");
    number.send(2);
    EXPECT_EQ(heard, (QStringList{"1a", "2a"}));
}

TEST(Command, IsDisabledWhileItRunsOrItsConditionSaysNo) {
    // Replays, because true is sent before the command exists to listen.
    Subject<bool> condition(nullptr, Subject<bool>::Replays);
    condition.send(true);
    Subject<QVariant> work;
    const auto command = Command::withSignal(
        nullptr, [&](const QVariant&) { return work.signal(); }, condition.signal());
    EXPECT_TRUE(command->enabled());
    QVariantList sent;
    command->execute().subscribe(nullptr, [&](const QVariant& value) { sent << value; });
    // The work's signal has not completed, so the command counts as running until work.complete().
    EXPECT_FALSE(command->enabled());
    work.send(1);
    work.complete();
    EXPECT_EQ(sent, QVariantList{1});
    EXPECT_TRUE(command->enabled());

    condition.send(false);
    EXPECT_FALSE(command->enabled());
    QString refusal;
    // A disabled command does not start its work. It answers with an error, which the caller hears
    // through the returned signal.
    command->execute().subscribe(nullptr, {}, {}, [&](const Error& error) { refusal = error.domain; });
    EXPECT_EQ(refusal, "Command");
}

TEST(Command, MayStartItselfAgain) {
    QVariantList inputs;
    Ref<Command> command;
    // The block holds the variable by reference, not a Ref of its own, so the command does not own
    // itself. It runs inside execute() and starts the command again from there: 2, 1, and at 0 it
    // stops.
    command = Command::withBlock(nullptr, [&](const QVariant& input) {
        inputs << input;
        if (input.toInt() > 0) command->execute(input.toInt() - 1);
    });
    command->execute(2);
    EXPECT_EQ(inputs, (QVariantList{2, 1, 0}));
    EXPECT_TRUE(command->enabled());
}

TEST(Command, DoesNothingOnceItsOwnerHasGone) {
    auto owner = make<Object>();
    int runs = 0;
    const auto command = Command::withBlock(owner, [&](const QVariant&) { ++runs; });
    command->execute();
    owner = nullptr;
    bool isOver = false;
    // The block is skipped without its owner, yet the returned signal still completes.
    command->execute().subscribe(nullptr, {}, [&] { isOver = true; });
    EXPECT_EQ(runs, 1);
    EXPECT_TRUE(isOver) << "who waits for it goes on";
}

TEST(Tuple, HasEmptySlots) {
    const auto counter = make<Counter>();
    // The null pointer takes up a slot, so the size is 4 and 7 stays third. Reading past the end
    // gives an invalid value too.
    const Tuple tuple = Tuple::of(counter, nullptr, 7, "text");
    EXPECT_EQ(tuple.size(), 4);
    EXPECT_EQ(refIn<Counter>(tuple.first()), counter);
    EXPECT_FALSE(tuple.second().isValid());
    EXPECT_EQ(tuple.third(), 7);
    EXPECT_EQ(tuple[3], "text");
    EXPECT_FALSE(tuple[9].isValid());
}

#include "SignalTest.moc"
