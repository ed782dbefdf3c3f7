#include "app/ZQ50UI/Labels/CustomButtonView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(CustomButtonView)

void CustomButtonView::updateLayoutSubViews() {
    const auto orWhite = [](const QColor& color) { return color.isValid() ? color : QColor(Qt::white); };
    myButton->setTitle(normalTitle.isNull() ? "" : normalTitle);
    myButton->setFont(customFont ? customFont : UIFont::systemFontOfSize(17));
    myButton->setTitleColor(orWhite(normalClolor), UIControl::Normal);
    myButton->setTitleColor(orWhite(higlightClolor), UIControl::Highlighted);
    myImageView->setImage(normalImage);
    if (centerXConstant == 0) return;
    centerXConstraint->setConstant(centerXConstant);
    layoutIfNeeded();
}

void CustomButtonView::myButtonAction() {
    if (delegate) delegate->customButtonViewClick(this);
}

#include "moc_CustomButtonView.cpp"
