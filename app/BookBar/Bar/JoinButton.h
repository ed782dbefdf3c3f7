/*
 * Keeps which of its three faces the join button shows. The face is also state: BarMembership
 * reads it to decide what the next press does, so setting it changes more than the looks.
 */
#pragma once

#include "platform/ui/UIButton.h"

// Joins a bar, and at two presses quits it.
class JoinButton : public UIButton {
    Q_OBJECT
public:
    enum Face { Join, Joined, Quit };

    Face face() const { return shown; }
    void setFace(Face face);
    void showMembership(bool isMember) { setFace(isMember ? Joined : Join); }

    bool pointInside(const QPointF& point, const UIEvent* event = nullptr) const override {
        return UIButton::pointInside(point, event) || frame().contains(point);
    }

private:
    Face shown = Join;
};
