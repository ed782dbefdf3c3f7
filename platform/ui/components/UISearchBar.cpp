/*
 * Sets up a text field with a magnifier on a coloured bar and passes its events on. The bar hears
 * of typing through EditingChanged and of the return key as the field's delegate, and tells its
 * own delegate if there is one.
 */
#include "platform/ui/components/UISearchBar.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(UISearchBar)

namespace {
constexpr double searchFieldHeight = 28;
}

UISearchBar::UISearchBar(const QRectF& frame) : UIView(frame) {
    setBackgroundColor(Look::fill());
    const auto magnifier = make<UIImageView>(UIImage::imageNamed("field_search"));
    magnifier->setContentMode(Center);
    // A square as high as the field, in which the picture keeps its own size.
    magnifier->setSize({searchFieldHeight, searchFieldHeight});
    field->setLeftView(magnifier);
    field->setLeftViewMode(UITextField::Always);
    field->setClearButtonMode(UITextField::Always);
    field->setFont(UIFont::systemFontOfSize(14));
    field->setBackgroundColor(Look::surface());
    field->setCornerRadius(Look::cornerRadius);
    field->enablesReturnKeyAutomatically = true;
    field->setDelegate(this);
    const auto tell = [this] {
        if (delegate) delegate->searchBarTextDidChange(this, text());
    };
    field->addTarget(this, tell, UIControl::EditingChanged);
    addSubview(field);
}

void UISearchBar::layoutSubviews() {
    UIView::layoutSubviews();
    // A bar 44 high puts the field at y = 8; one lower than 28 shrinks it instead.
    const double fieldHeight = std::min(searchFieldHeight, height());
    field->setFrame({Look::gap, (height() - fieldHeight) / 2, width() - 2 * Look::gap, fieldHeight});
}

bool UISearchBar::textFieldShouldReturn(UITextField*) {
    if (delegate) delegate->searchBarSearchButtonClicked(this);
    // Return only reports the search; editing is not ended here.
    return false;
}

#include "moc_UISearchBar.cpp"
