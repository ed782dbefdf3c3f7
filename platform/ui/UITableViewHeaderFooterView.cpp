/*
 * Spreads a content view over the whole section view and puts a label into it the first time
 * textLabel is called, so a view with custom content alone never carries one.
 */
#include "platform/ui/UITableViewHeaderFooterView.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(UITableViewHeaderFooterView)

UITableViewHeaderFooterView::UITableViewHeaderFooterView(const QString& reuseIdentifier)
    : identifier(reuseIdentifier), content(make<UIView>()) {
    addSubview(content);
}

UILabel* UITableViewHeaderFooterView::textLabel() {
    if (text) return text.get();
    text = make<UILabel>();
    text->setFont(UIFont::systemFontOfSize(Look::detailSize));
    text->setTextColor(Look::secondary());
    // Zero sets no limit, so a long title wraps instead of being cut.
    text->setNumberOfLines(0);
    content->addSubview(text);
    return text.get();
}

void UITableViewHeaderFooterView::layoutSubviews() {
    content->setFrame(bounds());
    if (text) text->setFrame(bounds().adjusted(Look::margin, 0, -Look::margin, 0));
    UIView::layoutSubviews();
}

#include "moc_UITableViewHeaderFooterView.cpp"
