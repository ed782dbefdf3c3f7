/*
 * Wraps a content view in a centred pop-up four fifths as wide as the main screen, and sets home,
 * through which the content's dismiss() reaches the pop-up.
 */
#include "app/ZQ50UI/Popup/AlertPopupController.h"

#include "platform/ui/UIScreen.h"

AlertPopupController::AlertPopupController(const Ref<AlertContentView>& content)
    : PopupController({}, {content}, {}), view(content) {
    constexpr double screenShare = 0.8;
    (view->widthAnchor() == UIScreen::mainScreen().bounds().width() * screenShare)->setActive(true);
    view->setTranslatesAutoresizingMaskIntoConstraints(true); // the popup gives it its place
    // A weak pointer, while view owns the content.
    view->home = this;
    theme.backgroundColor = QColor(234, 234, 234);
    theme.cornerRadius = 5;
    theme.popupStyle = PopupTheme::Centered;
}

#include "moc_AlertPopupController.cpp"
