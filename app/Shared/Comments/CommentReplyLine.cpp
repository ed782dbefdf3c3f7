/*
 * Builds a label for one reply, or for the offer to show more, and tells taps and long presses on
 * its plain text from touches on its links. The two factories set the text first and then lay
 * links over character ranges of it. Each touch is tested against the links: one that begins on a
 * link is left to UILabel, while any other sets isPressed, which decides who handles the rest of
 * that touch.
 */
#include "app/Shared/Comments/CommentReplyLine.h"

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/ui/Look.h"
#include "platform/ui/UILongPressGestureRecognizer.h"

CommentReplyLine::CommentReplyLine() {
    setFont(UIFont::systemFontOfSize(Look::detailSize));
    setTextColor(Look::secondary());
    setLinkColor({35, 144, 236});
    setLineBreakMode(NSLineBreakMode::CharWrapping);
    setNumberOfLines(0);
    setUserInteractionEnabled(true);

    const auto press = make<UILongPressGestureRecognizer>(this, [this](UIGestureRecognizer& gesture) {
        if (gesture.state() == UIGestureRecognizer::Began) emit longPressed();
    });
    press->minimumPressDuration = 0.618;
    // As delegate, the line keeps touches on links from the recognizer, so holding a name emits no
    // longPressed.
    press->setDelegate(this);
    addGestureRecognizer(press);
}

Ref<CommentReplyLine> CommentReplyLine::forReply(const CommentListItemModel& reply) {
    const QString writer = shownName(reply.nickName1), answers = reply.nickName2.isEmpty() ? "" : " 回复 ";
    const auto line = make<CommentReplyLine>();
    line->setText(writer + answers + reply.nickName2 + ':' + reply.content);
    // Ranges count characters of the text above. With writer "Ann" answering "Bob", the text
    // starts "Ann 回复 Bob:", so the links are {0, 3} and {3 + 4, 3}. Without a second name there is
    // only the first.
    line->addLink("first", {0, writer.size()});
    if (!reply.nickName2.isEmpty())
        line->addLink("second", {writer.size() + answers.size(), reply.nickName2.size()});
    return line;
}

Ref<CommentReplyLine> CommentReplyLine::showingMore() {
    const auto line = make<CommentReplyLine>();
    line->setText("显示更多");
    line->addLink("showMore", {0, line->text().size()});
    return line;
}

bool CommentReplyLine::isOnLink(const UITouch& touch) const {
    // The text is laid out again for the hit test, so width, font and line break mode must be the
    // label's own, or links on wrapped lines would be sought in the wrong place.
    TextLayout::Options options;
    options.width = width();
    options.font = font();
    options.paragraph.lineBreakMode = lineBreakMode();
    return TextLayout(attributedText(), options).linkAtPoint(touch.locationInView(this)).isValid();
}

bool CommentReplyLine::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    return !isOnLink(*touch);
}

void CommentReplyLine::setPressed(bool pressed) {
    isPressed = pressed;
    setBackgroundColor(pressed ? QColor(195, 195, 195) : QColor(Qt::transparent));
}

void CommentReplyLine::touchesBegan(const UITouches& touches, const UIEvent& event) {
    if (isOnLink(*touches.first())) return UILabel::touchesBegan(touches, event);
    setPressed(true);
}

void CommentReplyLine::touchesEnded(const UITouches& touches, const UIEvent& event) {
    if (!isPressed) return UILabel::touchesEnded(touches, event);
    setPressed(false);
    // A finger lifted outside the line clears the highlight but counts as no tap.
    if (bounds().contains(touches.first()->locationInView(this))) emit tapped();
}

void CommentReplyLine::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    if (!isPressed) return UILabel::touchesCancelled(touches, event);
    setPressed(false);
}

#include "moc_CommentReplyLine.cpp"
