#pragma once

#include "platform/ui/UIGestureRecognizer.h"

// Takes the finger from a pressed row of a list once it has moved on, though nothing scrolls.
class RowPress : public UIGestureRecognizer {
public:
    explicit RowPress(const std::function<bool()>& isRowPressed) : isRowPressed(isRowPressed) {}

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    bool canPreventGestureRecognizer(UIGestureRecognizer*) const override { return false; }

private:
    const std::function<bool()> isRowPressed;
    QPointF start;
};
