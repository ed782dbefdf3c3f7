/*
 * Shows a row of equally wide buttons with thin dividers between them and tells the delegate which
 * one was tapped. A button's tag is firstTag plus its index, and both marking and answering a tap
 * work from that. setSelectedIndex() changes the mark and the stored index without telling the
 * delegate, while a tap changes the mark and selectedButton() but leaves selectedIndex() as it
 * was.
 */
#include "app/Reader/Settings/ZQSegmentView.h"

namespace {
// A default QColor is invalid, so passing one to the constructor asks for the fallback.
QColor given(const QColor& color, Qt::GlobalColor otherwise) { return color.isValid() ? color : otherwise; }
}

ZQSegmentView::ZQSegmentView(const QRectF& frame, int segmentCount, const QColor& normal,
                             const QColor& selected, const QColor& normalTitle, const QColor& selectedTitle)
    : UIView(frame),
      normalColor(given(normal, Qt::white)),
      selectedColor(given(selected, Qt::black)),
      normalTitleColor(given(normalTitle, Qt::blue)),
      selectedTitleColor(given(selectedTitle, Qt::red)) {
    setClipsToBounds(true);
    // Tests the parameter and not selectedColor, which is valid by now either way. Without a given
    // colour there is no border and there are no round corners.
    if (selected.isValid()) {
        setBorderColor(selected);
        setBorderWidth(0.8);
        setCornerRadius(4);
    }
    initButtonView(segmentCount);
}

void ZQSegmentView::initButtonView(int count) {
    for (int index = 0; index < count; index++) {
        const auto button = make<UIButton>();
        button->setTag(firstTag + index);
        button->addTarget(this, &ZQSegmentView::buttonDidClick, UIControl::TouchUpInside);
        addSubview(button);
        segments << button;
    }
    // Starts at 1, since three segments need two dividers. They are added after the buttons and so
    // lie over them.
    for (int index = 1; index < count; index++) {
        dividers << make<UIView>();
        dividers.last()->setBackgroundColor(selectedColor);
        addSubview(dividers.last());
    }
    // Gives the buttons their first colours with none of them marked, although selectedIndex()
    // already says 0.
    showChosen(-1);
}

void ZQSegmentView::layoutSubviews() {
    UIView::layoutSubviews();
    const double part = width() / segments.size();
    for (int index = 0; index < segments.size(); index++)
        segments[index]->setFrame({index * part, 0, part, height()});
    for (int index = 0; index < dividers.size(); index++)
        dividers[index]->setFrame({(index + 1) * part, 0, 1, height()});
}

void ZQSegmentView::setTitleArray(const QStringList& titles) {
    // With fewer titles than segments, value() gives an empty string for the rest.
    for (int index = 0; index < segments.size(); index++)
        segments[index]->setTitle(titles.value(index));
}

void ZQSegmentView::setTitleFont(const UIFont& font) {
    for (const auto& segment : segments)
        segment->setFont(font);
}

void ZQSegmentView::setSelectedIndex(int index) {
    selectedIndex_ = index;
    showChosen(index);
}

void ZQSegmentView::showChosen(int index) {
    for (const auto& segment : segments) {
        const bool isChosen = segment->tag() == firstTag + index;
        segment->UIView::setBackgroundColor(isChosen ? selectedColor : normalColor);
        segment->setTitleColor(isChosen ? selectedTitleColor : normalTitleColor);
        segment->setEnabled(!isChosen);
    }
}

void ZQSegmentView::buttonDidClick(UIButton* button) {
    const int index = button->tag() - firstTag;
    tapped = button;
    showChosen(index);
    if (delegate) delegate->segmentViewDidClickSegmentIndex(this, index);
}

#include "moc_ZQSegmentView.cpp"
