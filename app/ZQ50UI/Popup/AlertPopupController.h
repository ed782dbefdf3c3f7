#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"

// The alert in the middle of the key window. It keeps itself while it is shown.
//     AlertPopupController::showConfirmView("提示", "删除这本书？",
//         AlertContentView::buttonCommand(this, [this](auto button) { … }));
class AlertPopupController : public PopupController, public PopupControllerDelegate {
    Q_OBJECT
public:
    static constexpr int confirmView = 5; // the position of AlertConfirmView

    // By the content's position in the layout file AlertInfoContentView; null when there is none.
    static Ref<AlertPopupController> initWithAlertContentView(int position, const QVariant& data,
                                                              const Ref<Command>& command);
    static Ref<AlertPopupController> showView(int position, const QVariant& data, const Ref<Command>& command,
                                              const Ref<Command>& dismissCommand = nullptr);
    static Ref<AlertPopupController> showConfirmView(const QString& title, const QString& message,
                                                     const Ref<Command>& command);

    using PopupController::PopupController;
    AlertPopupController(const Ref<AlertContentView>& content, const QVariant& data,
                         const Ref<Command>& command);

    Ref<AlertContentView> view;
    Ref<Command> dismissCommand; // gets the tuple (alert), however it was closed

    void configView();
    // The delegate hears of the dismissal in place of dismissCommand.
    void showWithDelegate(const Weak<PopupControllerDelegate>& delegate);
    void popupControllerDidDismiss(PopupController*, const QString& buttonTitle) override;
};
