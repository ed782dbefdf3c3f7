#include "app/ZQ50UI/Popup/AlertPopupController.h"

#include "platform/core/Log.h"
#include "platform/core/Tuple.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"

namespace {
constexpr double screenShare = 0.8;
}

Ref<AlertPopupController> AlertPopupController::initWithAlertContentView(int position, const QVariant& data,
                                                                         const Ref<Command>& command) {
    const auto content = UINib::view<AlertContentView>("AlertInfoContentView", nullptr, position);
    if (content) return make<AlertPopupController>(content, data, command);
    LogError("there is no alert at position %1", position);
    return nullptr;
}

Ref<AlertPopupController> AlertPopupController::showView(int position, const QVariant& data,
                                                         const Ref<Command>& command,
                                                         const Ref<Command>& dismissCommand) {
    const auto alert = initWithAlertContentView(position, data, command);
    if (!alert) return nullptr;
    alert->dismissCommand = dismissCommand;
    alert->presentPopupControllerAnimated(true);
    return alert;
}

Ref<AlertPopupController> AlertPopupController::showConfirmView(const QString& title, const QString& message,
                                                                const Ref<Command>& command) {
    const QVariantMap texts{{"title", title}, {"message", message}, {"left", "取消"}, {"right", "确认"}};
    return showView(confirmView, texts, command);
}

AlertPopupController::AlertPopupController(const Ref<AlertContentView>& content, const QVariant& data,
                                           const Ref<Command>& command)
    : PopupController({}, {content}, {}), view(content) {
    (view->widthAnchor() == UIScreen::mainScreen().bounds().width() * screenShare)->setActive(true);
    view->setTranslatesAutoresizingMaskIntoConstraints(true); // the popup gives it its place
    view->home = this;
    view->setModel(data);
    view->command = command;
    configView();
}

void AlertPopupController::configView() {
    theme = PopupTheme::defaultTheme();
    theme.backgroundColor = QColor(234, 234, 234);
    theme.cornerRadius = 5;
    theme.popupStyle = PopupTheme::Centered;
    delegate = this;
}

void AlertPopupController::showWithDelegate(const Weak<PopupControllerDelegate>& other) {
    delegate = other;
    presentPopupControllerAnimated(true);
}

void AlertPopupController::popupControllerDidDismiss(PopupController*, const QString&) {
    if (dismissCommand) dismissCommand->execute(QVariant::fromValue(Tuple::of(Ref(this))));
}

#include "moc_AlertPopupController.cpp"
