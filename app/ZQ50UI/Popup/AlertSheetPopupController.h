#pragma once

#include "platform/core/Command.h"
#include "platform/ui/components/PopupController.h"

// Buttons that rise from the lower edge, below a small title. Every button closes the sheet, after the
// command has got the tuple (its title, sheet); a touch beside the sheet closes it and tells nobody.
class AlertSheetPopupController : public PopupController, public PopupControllerDelegate {
    Q_OBJECT
public:
    using Callback = std::function<void(const QString& title, AlertSheetPopupController* sheet)>;

    static Ref<AlertSheetPopupController> presentWithTitle(const QString& title, const QStringList& buttons,
                                                           const Callback& callback);

    AlertSheetPopupController(const QString& title, const QStringList& buttonTitles,
                              const Ref<Command>& command);
    AlertSheetPopupController(const QStringList& buttonTitles, const Ref<Command>& command)
        : AlertSheetPopupController({}, buttonTitles, command) {}

private:
    static Buttons buttonsOf(AlertSheetPopupController* sheet, const QStringList& titles);
    void choose(const QString& title);

    Ref<Command> command;
};
