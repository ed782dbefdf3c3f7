#include "platform/ui/UITableViewCell.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UITableView.h"

#include <cmath>

REGISTER_CLASS(UITableViewCell)

namespace {
constexpr double leastHeight = 44;
constexpr double imageGap = 15;
constexpr double accessoryGap = 10;
constexpr double chevronPadding = 6; // of the picture itself
constexpr double value2TitleWidth = 90;
constexpr double aboveContent = 5;
constexpr double deselection = 0.35; // seconds

QSizeF sizeOf(const Ref<UILabel>& label, double width) {
    if (!label || label->text().isEmpty()) return {};
    const QSizeF size = label->sizeThatFits({width, 0});
    return {std::min(size.width(), width), size.height()};
}
}

UITableViewCell::UITableViewCell(Style style, const QString& reuseIdentifier)
    : identifier(reuseIdentifier), style_(style), content(make<UIView>()) {
    setBackgroundColor(Look::surface());
    addSubview(content);
}

UITableViewCell::~UITableViewCell() = default;

UITableView* UITableViewCell::tableView() const {
    for (UIView* view = superview(); view; view = view->superview()) {
        if (auto* table = qobject_cast<UITableView*>(view)) return table;
    }
    return nullptr;
}

// --- the ready-made styles

void UITableViewCell::setStyle(Style style) {
    style_ = style;
    setNeedsLayout();
}

UILabel* UITableViewCell::textLabel() {
    if (text) return text.get();
    text = make<UILabel>();
    text->setFont(UIFont::systemFontOfSize(style_ == Value2 ? Look::detailSize : Look::headingSize));
    text->setTextColor(style_ == Value2 ? Look::secondary() : Look::text());
    content->addSubview(text);
    connect(text.get(), &UILabel::textChanged, this, [this] { setNeedsLayout(); });
    setNeedsLayout();
    return text.get();
}

UILabel* UITableViewCell::detailTextLabel() {
    if (detail || style_ == Default) return detail.get();
    detail = make<UILabel>();
    const bool isBeside = style_ == Value1 || style_ == Value2;
    detail->setFont(UIFont::systemFontOfSize(isBeside ? Look::bodySize : Look::detailSize));
    detail->setTextColor(style_ == Value2 ? Look::text() : Look::tertiary());
    content->addSubview(detail);
    connect(detail.get(), &UILabel::textChanged, this, [this] { setNeedsLayout(); });
    setNeedsLayout();
    return detail.get();
}

UIImageView* UITableViewCell::imageView() {
    if (image) return image.get();
    image = make<UIImageView>();
    image->setContentMode(ScaleAspectFit);
    content->addSubview(image);
    setNeedsLayout();
    return image.get();
}

void UITableViewCell::setIndentationLevel(int level) {
    indentation = level;
    setNeedsLayout();
}

void UITableViewCell::layoutStyle() {
    const QRectF room = content->bounds();
    const double middle = room.height() / 2;
    double left = Look::margin + indentation * indentationWidth;
    const double right = room.width() - (accessory ? 0 : Look::margin);
    if (image) {
        const QSizeF natural = image->intrinsicContentSize();
        const double height = std::min(std::max(0.0, natural.height()), room.height());
        const double width = natural.height() > 0 ? natural.width() * height / natural.height() : 0;
        image->setFrame({left, std::round(middle - height / 2), width, height});
        if (width > 0) left += width + imageGap;
    }
    const double width = std::max(0.0, right - left);
    const auto place = [](const Ref<UILabel>& label, double x, double y, const QSizeF& size) {
        if (label) label->setFrame({x, std::round(y * 2) / 2, size.width(), size.height()});
    };
    const QSizeF title = sizeOf(text, style_ == Value2 ? value2TitleWidth : width);
    if (style_ == Subtitle) {
        const QSizeF below = sizeOf(detail, width);
        const double gap = below.isEmpty() ? 0 : 3;
        const double top = middle - (title.height() + gap + below.height()) / 2;
        place(text, left, top, {width, title.height()});
        place(detail, left, top + title.height() + gap, {width, below.height()});
        return;
    }
    const double textWidth = style_ == Default ? width : title.width();
    place(text, left, middle - title.height() / 2, {textWidth, title.height()});
    const double after = style_ == Value2 ? value2TitleWidth : title.width();
    const QSizeF beside = sizeOf(detail, std::max(0.0, width - after - Look::gap));
    const double x = style_ == Value2 ? left + after + Look::gap : right - beside.width();
    place(detail, x, middle - beside.height() / 2, beside);
}

// --- at the edges

void UITableViewCell::setAccessoryType(AccessoryType type) {
    if (std::exchange(accessoryType_, type) == type) return;
    if (type == AccessoryNone) return setAccessoryView(nullptr);
    setAccessoryView(
        make<UIImageView>(UIImage::imageNamed(type == Checkmark ? "cell_checkmark" : "cell_disclosure")));
}

void UITableViewCell::setAccessoryView(const Ref<UIView>& view) {
    if (accessory == view) return;
    if (accessory) accessory->removeFromSuperview();
    accessory = view;
    if (view) addSubview(view);
    setNeedsLayout();
}

double UITableViewCell::accessoryWidth() const {
    return accessory ? accessory->width() + accessoryGap + accessoryMargin() : 0;
}

double UITableViewCell::accessoryMargin() const {
    return Look::margin - (accessoryType_ == DisclosureIndicator ? chevronPadding : 0);
}

void UITableViewCell::setSeparator(const Separator& newSeparator) {
    if (separator == newSeparator) return;
    separator = newSeparator;
    if (!line && separator.color.isValid()) {
        line = make<CALayer>();
        line->setZPosition(aboveContent);
        layer()->addSublayer(line);
    }
    if (line) line->setBackgroundColor(separator.color);
    setNeedsLayout();
}

void UITableViewCell::layoutSubviews() {
    QRectF room = bounds();
    if (line) {
        const double width = room.width() - separator.left - separator.right;
        line->setFrame({separator.left, room.bottom() - separator.thickness, width, separator.thickness});
    }
    room.setHeight(std::max(0.0, room.height() - separator.thickness));
    for (const Ref<UIView>& view : {background, selectedBackground})
        if (view) view->setFrame(room);
    if (accessory) {
        const QSizeF size = accessory->size();
        accessory->setOrigin({room.right() - accessoryMargin() - size.width(),
                              std::round(room.center().y() - size.height() / 2)});
    }
    room.setWidth(std::max(0.0, room.width() - accessoryWidth()));
    content->setFrame(room);
    if (text || detail || image) layoutStyle();
    UIView::layoutSubviews();
}

double UITableViewCell::fittingHeight(double width) {
    const double room = width - accessoryWidth();
    if (!text && !detail && !image)
        return content->systemLayoutSizeFitting({room, 0}, layoutPriorityRequired).height();
    const double textWidth = room - 2 * Look::margin;
    const double title = sizeOf(text, textWidth).height(), more = sizeOf(detail, textWidth).height();
    const double height = style_ == Subtitle ? title + more + 3 : std::max(title, more);
    return std::max(leastHeight, std::ceil(height + 2 * Look::gap));
}

// --- selection

void UITableViewCell::replaceBackground(Ref<UIView>& member, const Ref<UIView>& view, int index) {
    if (member) member->removeFromSuperview();
    member = view;
    if (view) insertSubview(view, index);
    setNeedsLayout();
}

void UITableViewCell::setBackgroundView(const Ref<UIView>& view) { replaceBackground(background, view, 0); }

void UITableViewCell::setSelectedBackgroundView(const Ref<UIView>& view) {
    replaceBackground(selectedBackground, view, background ? 1 : 0);
    if (view) view->setAlpha(0);
    showSelection(false);
}

void UITableViewCell::setSelected(bool isSelected, bool animated) {
    selected = isSelected;
    showSelection(animated);
}

void UITableViewCell::setHighlighted(bool isHighlighted, bool animated) {
    highlighted = isHighlighted;
    showSelection(animated);
}

void UITableViewCell::showSelection(bool animated) {
    const bool isShown = (selected || highlighted) && selectionStyle != SelectionNone;
    for (UILabel* label : {text.get(), detail.get()})
        if (label) label->setHighlighted(isShown);
    if (image) image->setHighlighted(isShown);
    if (!selectedBackground && !isShown) return;
    if (!selectedBackground) {
        auto pressed = make<UIView>();
        pressed->setBackgroundColor(Look::pressed());
        pressed->setFrame(bounds());
        replaceBackground(selectedBackground, pressed, background ? 1 : 0);
    }
    const auto show = [this, isShown] { selectedBackground->setAlpha(isShown ? 1 : 0); };
    if (animated && window())
        animate(deselection, 0, AllowUserInteraction, show);
    else
        show();
}

void UITableViewCell::touchesBegan(const UITouches& touches, const UIEvent& event) {
    UITableView* table = tableView();
    table ? table->pressCell(*this) : UIView::touchesBegan(touches, event);
}

void UITableViewCell::touchesEnded(const UITouches& touches, const UIEvent& event) {
    UITableView* table = tableView();
    if (!table) return UIView::touchesEnded(touches, event);
    table->releaseCell(*this, pointInside(touches.first()->locationInView(this)));
}

void UITableViewCell::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    UITableView* table = tableView();
    table ? table->releaseCell(*this, false) : UIView::touchesCancelled(touches, event);
}

#include "moc_UITableViewCell.cpp"
