#pragma once

#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UILabel.h"

class CommentListItemModel;

// One line in the box below a comment. A touch on a link goes to the link; any other stays with the line.
class CommentReplyLine : public UILabel, public UIGestureRecognizerDelegate {
    Q_OBJECT
public:
    static Ref<CommentReplyLine> forReply(const CommentListItemModel& reply); // links: "first", "second"
    static Ref<CommentReplyLine> showingMore();                               // link: "showMore"

    CommentReplyLine();

    Q_SIGNAL void tapped();
    Q_SIGNAL void longPressed();

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

private:
    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) override;
    bool isOnLink(const UITouch& touch) const;
    void setPressed(bool pressed);

    bool isPressed = false;
};
