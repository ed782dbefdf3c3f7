#pragma once

#include "app/ZQFramework/Category/NSArraySafe.h"

#include <QStringList>

// Counted from the end: 0 is the last.
template <typename T>
T at_s_r(const QList<T>& list, qsizetype index) {
    return index < 0 ? T() : safe_objectAtIndex(list, list.size() - 1 - index);
}

namespace Collecting {
// Blocks take the element, and its index and a flag that ends the walk when they want them.
template <typename F, typename T>
auto call(F& block, const T& element, qsizetype index, bool& stop) {
    if constexpr (std::is_invocable_v<F&, const T&, qsizetype, bool&>)
        return block(element, index, stop);
    else if constexpr (std::is_invocable_v<F&, const T&, qsizetype>)
        return block(element, index);
    else
        return block(element);
}

template <typename T>
bool isNothing(const T& value) {
    if constexpr (std::is_constructible_v<bool, const T&> && !std::is_arithmetic_v<T>)
        return !static_cast<bool>(value);
    else if constexpr (requires { value.isNull(); })
        return value.isNull();
    else
        return false;
}
}

// What the block makes of each element, in order; what is null is left out.
template <typename T, typename F>
auto collect(const QList<T>& list, F block) {
    bool stop = false;
    QList<std::decay_t<decltype(Collecting::call(block, list[0], 0, stop))>> results;
    for (qsizetype index = 0; index < list.size() && !stop; index++) {
        auto result = Collecting::call(block, list[index], index, stop);
        if (!Collecting::isNothing(result)) results.append(std::move(result));
    }
    return results;
}

// The same for 0, 1 … count - 1.
template <typename F>
auto collect(qsizetype count, F block) {
    QList<std::decay_t<decltype(block(qsizetype()))>> results;
    for (qsizetype index = 0; index < count; index++) {
        auto result = block(index);
        if (!Collecting::isNothing(result)) results.append(std::move(result));
    }
    return results;
}

// The elements of all the lists that the block answers.
template <typename T, typename F>
auto collectArray(const QList<T>& list, F block) {
    bool stop = false;
    std::decay_t<decltype(Collecting::call(block, list[0], 0, stop))> results;
    for (qsizetype index = 0; index < list.size() && !stop; index++)
        results.append(Collecting::call(block, list[index], index, stop));
    return results;
}

template <typename T>
QString join(const QList<T>& list, const QString& separator) {
    QStringList texts;
    for (const T& element : list)
        texts.append(Log::textOf(element));
    return texts.join(separator);
}

// The first element for which the test says yes.
template <typename T, typename F>
T objectWithPassingTest(const QList<T>& list, F test) {
    bool stop = false;
    for (qsizetype index = 0; index < list.size() && !stop; index++) {
        if (Collecting::call(test, list[index], index, stop)) return list[index];
    }
    return {};
}
