/*
 * Shows titles in a scrolling row, keeps one of them selected and tells of a change by
 * selectedSegmentIndexChanged. A tap goes through setSelectedSegmentIndex, which restyles the
 * buttons at once and scrolls later. The first segment counts as selected from the start, so
 * choosing it then does nothing; refreshUI gives it its look.
 */
#include "app/ZQ50UI/Widgets/BZDSegmentView.h"

#include "app/ZQFramework/Category/NSArraySafe.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BZDSegmentView)

namespace {
constexpr double scrollDelay = 0.8; // so that the second of two quick taps decides
}

BZDSegmentView::BZDSegmentView(const QRectF& frame) : UIControl(frame), row(make<UIScrollView>()) {
    setEnabled(false); // only its titles are tapped
    row->showsHorizontalScrollIndicator = false;
    row->showsVerticalScrollIndicator = false;
    addSubview(row);
}

void BZDSegmentView::insertSegmentButtonWithTitle(const QString& title) {
    const auto button = make<BZDSegmentButton>();
    button->setTitle(title);
    button->setFont(titleFont);
    button->setTitleColor(titleColor);
    button->setSelectedTitleColor(selectedTitleColor);
    button->addTarget(
        this, [this, button = button.get()] { setSelectedSegmentIndex(buttons.indexOf(Ref(button))); },
        TouchUpInside);
    buttons.append(button);
    row->addSubview(button);
    setNeedsLayout();
}

// As wide as it is when chosen, so that the others stay in their places.
double BZDSegmentView::titleWidth(const UIButton& button) const {
    return widthWithFont(button.title(), selectedTitleFont);
}

void BZDSegmentView::layoutSubviews() {
    UIControl::layoutSubviews();
    double x = 0;
    for (const auto& button : buttons) {
        const double buttonWidth = titleWidth(*button);
        button->setFrame({x, 0, buttonWidth, height()});
        x += buttonWidth + interItemSpace;
    }
    const double contentWidth = buttons.isEmpty() ? 0 : x - interItemSpace;
    const double room = width() + 2 * layoutOffset;
    // With a width of 300 and a layoutOffset of 10, room is 320: content of 200 is centred at x
    // 50, content of 310 scrolls in a row of 300, and content of 400 in a row of 320 from x -10.
    const double rowWidth = contentWidth < room ? std::min(contentWidth, width()) : room;
    row->setFrame({(width() - rowWidth) / 2, 0, rowWidth, height()});
    row->setContentSize({contentWidth, height()});
}

void BZDSegmentView::setSelectedSegmentIndex(int index) {
    if (index == selected) return;
    lastSelected = selected;
    // An index past the end means the last button; without buttons it becomes -1, for which
    // value() finds nothing.
    selected = std::min(index, int(buttons.size()) - 1);
    updateSegmentButton();
    emit selectedSegmentIndexChanged();
    mainQueueAfter(scrollDelay, this, [this, chosen = selected] {
        if (selected == chosen) updateScrollOffset();
    });
}

void BZDSegmentView::refreshUI() {
    // The scroll offset needs the content size, which layoutSubviews sets.
    layoutIfNeeded();
    updateSegmentButton();
    updateScrollOffset();
}

void BZDSegmentView::updateSegmentButton() {
    // The last one is reset first, since it can be the chosen one too, as at the start, when both
    // are 0.
    if (const auto last = buttons.value(lastSelected)) {
        last->setFont(titleFont);
        last->setSelected(false);
    }
    if (const auto chosen = buttons.value(selected)) {
        chosen->setFont(selectedTitleFont);
        chosen->setSelected(true);
    }
}

void BZDSegmentView::updateScrollOffset() {
    // Content of 400 in a width of 300 hides 100; with 4 buttons each index adds 25, so index 2
    // scrolls to 50.
    const double hidden = row->contentSize().width() - width();
    if (hidden > 0) row->setContentOffset({hidden / buttons.size() * selected, 0}, true);
}

#include "moc_BZDSegmentView.cpp"
