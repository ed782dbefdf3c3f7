#pragma once

#include "platform/ui/UIControl.h"

#include <QMap>

// A value for each state of a control. A state without one of its own shows that of the nearest state.
template <typename T>
class StateValues {
public:
    void set(const T& value, UIControl::State state) { values[state.toInt()] = value; }

    // Exactly what was set.
    T own(UIControl::State state) const { return values.value(state.toInt()); }

    T shown(UIControl::State state) const {
        const int all = state.toInt();
        for (const int nearest : {all, all & int(UIControl::Disabled), all & int(UIControl::Selected)}) {
            if (nearest != 0 && values.value(nearest) != T()) return values.value(nearest);
        }
        return values.value(UIControl::Normal);
    }

private:
    QMap<int, T> values;
};
