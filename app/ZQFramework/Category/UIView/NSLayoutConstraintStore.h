/*
 * Generates pairs of functions that attach a layout constraint to a view and read it back. Each
 * pair uses the getter's name, turned into a string, as its key. The value is a QPointer, so the
 * getter answers null once the constraint is destroyed, and callers have to check for that.
 */
#pragma once

#include "platform/ui/UIView.h"

// Constraints that a screen adjusts later, kept with the view that they are about. The view does not own
// them.
#define STORED_CONSTRAINT(name, setName)                                                                     \
    inline NSLayoutConstraint* name(const UIView* view) {                                                    \
        return view->attached(#name).value<QPointer<NSLayoutConstraint>>();                                  \
    }                                                                                                        \
    inline void setName(UIView* view, NSLayoutConstraint* constraint) {                                      \
        view->attach(#name, QVariant::fromValue(QPointer(constraint)));                                      \
    }

// Both functions take the key from the first argument, here "leftConstraint", so renaming a getter
// moves its pair to another key together.
STORED_CONSTRAINT(leftConstraint, setLeftConstraint)
STORED_CONSTRAINT(rightConstraint, setRightConstraint)
STORED_CONSTRAINT(topConstraint, setTopConstraint)
STORED_CONSTRAINT(bottomConstraint, setBottomConstraint)
STORED_CONSTRAINT(heightConstraint, setHeightConstraint)
STORED_CONSTRAINT(widthConstraint, setWidthConstraint)
#undef STORED_CONSTRAINT
