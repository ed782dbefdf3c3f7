/*
 * Builds a button and a picture for each text and sets them in lines that wrap at the given width.
 * Lines are broken in framesInWidth alone: layoutSubviews uses its frames for the real width and
 * sizeThatFits joins them into a size, so measuring and placing agree. The lists of buttons and
 * marks run in parallel, and an index means the same tag in both.
 */
#include "platform/ui/components/TagCloudView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(TagCloudView)

void TagCloudView::setPadding(const UIEdgeInsets& padding) {
    padding_ = padding;
    tagsChanged();
}

void TagCloudView::setInteritemSpacing(double distance) {
    spacing.setWidth(distance);
    tagsChanged();
}

void TagCloudView::setLineSpacing(double distance) {
    spacing.setHeight(distance);
    tagsChanged();
}

void TagCloudView::addTag(const QString& text, const TagStyle& style) {
    const auto button = make<UIButton>();
    button->setTitle(text);
    button->setFont(style.font);
    button->setTitleColor(style.textColor);
    // The qualified name calls UIView's own version, whatever UIButton declares.
    button->UIView::setBackgroundColor(style.backgroundColor);
    button->setBorderColor(style.borderColor);
    button->setBorderWidth(style.borderWidth);
    button->layer()->setCornerRadius(style.cornerRadius);
    button->setContentEdgeInsets(style.padding);
    button->sizeToFit();
    // The index is looked up at the tap, because removing a tag shifts those after it: without tag
    // 0, tag 2 reports 1.
    const auto tell = [this](UIButton* sender) { emit tagTapped(buttons.indexOf(sender)); };
    button->addTarget(this, tell, UIControl::TouchUpInside);
    buttons << button;
    addSubview(button);

    const auto mark = make<UIImageView>(style.deleteMark); // beside the button, whose border would cross it
    button->touchOutsets = makeInsets(mark->height() / 2, 0, 0, mark->width() / 2);
    marks << mark;
    addSubview(mark);
    tagsChanged();
}

void TagCloudView::removeTagAtIndex(int index) {
    if (index < 0 || index >= buttons.size()) return;
    buttons.takeAt(index)->removeFromSuperview();
    marks.takeAt(index)->removeFromSuperview();
    tagsChanged();
}

void TagCloudView::removeAllTags() {
    while (!buttons.isEmpty())
        removeTagAtIndex(buttons.size() - 1);
}

void TagCloudView::tagsChanged() {
    invalidateIntrinsicContentSize();
    setNeedsLayout();
}

// A tag that is wider than a line is cut short.
QList<QRectF> TagCloudView::framesInWidth(double width) const {
    // The end never lies before the start, so a width smaller than the padding gives tags of width
    // 0 and not a negative one.
    const double end = std::max(padding_.left(), width - padding_.right());
    QList<QRectF> frames;
    QPointF next(padding_.left(), padding_.top());
    double lowest = next.y();
    for (const auto& button : buttons) {
        QSizeF size = button->intrinsicContentSize();
        size.setWidth(std::min(size.width(), end - padding_.left()));
        // In 100 points with a spacing of 10, tags of 60 and 40 need 110, so the second starts a
        // new line. The first tag never wraps, which would leave an empty line above it.
        if (!frames.isEmpty() && next.x() + size.width() > end)
            next = {padding_.left(), lowest + spacing.height()};
        frames << QRectF(next, size);
        next.rx() += size.width() + spacing.width();
        // The lowest edge so far counts, so a new line clears the tallest tag above it.
        lowest = std::max(lowest, frames.last().bottom());
    }
    return frames;
}

QSizeF TagCloudView::sizeThatFits(const QSizeF& size) const {
    QRectF all;
    for (const QRectF& frame : framesInWidth(size.width()))
        all |= frame;
    // The joined frames start inside the padding, which is therefore added; without tags not even
    // the padding takes room.
    return buttons.isEmpty() ? QSizeF(0, 0) : all.size().grownBy(padding_);
}

QSizeF TagCloudView::intrinsicContentSize() const { return sizeThatFits({TextLayout::Unlimited, 0}); }

void TagCloudView::layoutSubviews() {
    UIView::layoutSubviews();
    const QList<QRectF> frames = framesInWidth(width());
    for (qsizetype index = 0; index < frames.size(); index++) {
        buttons[index]->setFrame(frames[index]);
        marks[index]->setCenter(frames[index].topRight() + QPointF(-2, 2));
    }
}

#include "moc_TagCloudView.cpp"
