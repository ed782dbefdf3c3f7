/*
 * Builds a wheel for each component that the delegate counts and spreads the wheels over its
 * width. Row counts and heights are pushed into a wheel by reloadComponent, while titles and
 * choices go through callbacks that lead back to the delegate. loadWheels replaces the whole set,
 * so rows chosen before are not carried over.
 */
#include "platform/ui/UIPickerView.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

#include <QPainter>

REGISTER_CLASS(UIPickerView)

namespace {
constexpr double wheelGap = 5;
}

UIPickerView::UIPickerView(const QRectF& frame) : UIView(frame), textColor_(Look::text()) {
    setOpaque(false);
}

UIPickerView::~UIPickerView() = default;

void UIPickerView::setDelegate(const Weak<UIPickerViewDelegate>& delegate) {
    delegate_ = delegate;
    loadWheels();
}

void UIPickerView::loadWheels() {
    // as_const keeps the loop from detaching the Qt list.
    for (const auto& wheel : std::as_const(wheels))
        wheel->removeFromSuperview();
    wheels.clear();
    const int count = delegate_ ? delegate_->numberOfComponentsInPickerView(this) : 0;
    for (int component = 0; component < count; component++) {
        auto wheel = make<PickerWheel>();
        wheel->textColor = textColor_;
        // The callbacks look at the delegate on each call, as it may be gone by then; a title is
        // then empty.
        wheel->title = [this, component](int row) {
            return delegate_ ? delegate_->titleForRow(this, row, component) : QString();
        };
        wheel->chosen = [this, component](int row) {
            if (delegate_) delegate_->pickerViewDidSelectRow(this, row, component);
        };
        // Has to come before reloadComponent, which finds the wheel by its place in the list.
        wheels.append(wheel);
        addSubview(wheel);
        reloadComponent(component);
    }
    setNeedsLayout();
}

int UIPickerView::numberOfRowsInComponent(int component) const {
    return component >= 0 && component < wheels.size() ? wheels[component]->rowCount : 0;
}

int UIPickerView::selectedRowInComponent(int component) const {
    // -1 stands for a component that does not exist.
    return component >= 0 && component < wheels.size() ? wheels[component]->row() : -1;
}

void UIPickerView::selectRow(int row, int component, bool animated) {
    if (component >= 0 && component < wheels.size()) wheels[component]->turnTo(row, animated);
}

void UIPickerView::reloadAllComponents() {
    // Another number of components cannot be met by refilling the wheels there are, so they are
    // all made anew.
    if (delegate_ && delegate_->numberOfComponentsInPickerView(this) != wheels.size()) return loadWheels();
    for (int component = 0; component < wheels.size(); component++)
        reloadComponent(component);
}

void UIPickerView::reloadComponent(int component) {
    if (!delegate_ || component < 0 || component >= wheels.size()) return;
    // Count and height are set first, so that they are in place when the wheel reloads.
    wheels[component]->rowCount = delegate_->numberOfRowsInComponent(this, component);
    wheels[component]->rowHeight = delegate_->rowHeightForComponent(this, component);
    wheels[component]->reload();
}

void UIPickerView::setTextColor(const QColor& color) {
    // Kept here as well, for the wheels that loadWheels makes later.
    textColor_ = color;
    for (const auto& wheel : std::as_const(wheels)) {
        wheel->textColor = color;
        wheel->setNeedsDisplay();
    }
}

QSizeF UIPickerView::sizeThatFits(const QSizeF& size) const {
    // Takes the width on offer, or 320 if there is none; the height is 216 either way.
    return {size.width() > 0 ? size.width() : intrinsicContentSize().width(),
            intrinsicContentSize().height()};
}

void UIPickerView::layoutSubviews() {
    UIView::layoutSubviews();
    if (!delegate_ || wheels.isEmpty()) return;
    QList<double> widths;
    double fixed = wheelGap * (wheels.size() - 1);
    int sharing = 0;
    for (int component = 0; component < wheels.size(); component++) {
        widths.append(delegate_->widthForComponent(this, component));
        fixed += widths.last();
        // The comparison adds 1 for each wheel without a width of its own.
        sharing += widths.last() <= 0;
    }
    // Say the view is 320 wide, the margin 10 and the widths 100, 0 and 0. Then `fixed` is 100
    // plus two gaps of 5, and each of the two sharing wheels gets (320 - 20 - 110) / 2 = 95. qMax
    // keeps the share from going below 0 when the fixed widths need more than there is.
    const double share = sharing ? qMax(0.0, bounds().width() - 2 * Look::margin - fixed) / sharing : 0;
    // Centres the row of wheels; in the same example x starts at (320 - 110 - 190) / 2 = 10.
    double x = (bounds().width() - fixed - sharing * share) / 2;
    for (int component = 0; component < wheels.size(); component++) {
        const double width = widths[component] > 0 ? widths[component] : share;
        wheels[component]->setFrame({x, 0, width, bounds().height()});
        x += width + wheelGap;
    }
}

// Two fine lines hold the chosen rows.
void UIPickerView::drawRect(QPainter& painter, const QRectF&) {
    // The first wheel's row height sets the lines for all wheels. Without wheels it is 34, the
    // delegate's default, so the lines lie 17 above and below the middle.
    const double half = (wheels.isEmpty() ? 34 : wheels.first()->rowHeight) / 2;
    for (const double y : {bounds().center().y() - half, bounds().center().y() + half})
        painter.fillRect(QRectF(0, y, bounds().width(), Look::hairline), QColor(0, 0, 0, 50));
}

#include "moc_UIPickerView.cpp"
