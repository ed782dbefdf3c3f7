/*
 * Builds a sheet whose buttons all run one command. A tap goes from the button's handler to
 * choose(), which packs the title and the sheet into a tuple for the command. presentWithTitle()
 * wraps a callback in such a command and shows the sheet at once; whoever uses a constructor has
 * to present it.
 */
#include "app/ZQ50UI/Popup/AlertSheetPopupController.h"

#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "platform/core/Log.h"
#include "platform/core/Tuple.h"

namespace {
NSAttributedString centered(const QString& text, double size, const QColor& color) {
    return NSAttributedString(text, NSTextAttributes::builder()
                                        .fontWithName("FZLTHK--GBK1-0", size)
                                        .textColor(color)
                                        .paragraphStyle({.alignment = NSTextAlignment::Center})
                                        .attributes);
}
}

Ref<AlertSheetPopupController> AlertSheetPopupController::presentWithTitle(const QString& title,
                                                                           const QStringList& buttons,
                                                                           const Callback& callback) {
    // Unpacks the tuple in the order in which choose() fills it: title, then sheet. An empty
    // callback is allowed and leaves the tap without effect here.
    const auto command = Command::withBlock([callback](const QVariant& input) {
        const auto choice = input.value<Tuple>();
        if (callback)
            callback(choice.first().toString(), refIn<AlertSheetPopupController>(choice.second()).get());
    });
    const auto sheet = make<AlertSheetPopupController>(title, buttons, command);
    sheet->presentPopupControllerAnimated(true);
    return sheet;
}

AlertSheetPopupController::AlertSheetPopupController(const QString& title, const QStringList& buttonTitles,
                                                     const Ref<Command>& command)
    : PopupController(centered(title, 12, QColor(102, 102, 102)), {}, buttonsOf(this, buttonTitles)),
      command(command) {
    delegate = this;
}

PopupController::Buttons AlertSheetPopupController::buttonsOf(AlertSheetPopupController* sheet,
                                                              const QStringList& titles) {
    Buttons items;
    for (const QString& title : titles) {
        items << PopupButtonItem::defaultButtonItem(centered(title, 16, QColor(51, 51, 51)), Qt::white);
        // A plain pointer, as a Ref held by the sheet's own button would keep the sheet alive in a
        // cycle.
        items.last()->selectionHandler = [sheet, title](PopupButtonItem*) { sheet->choose(title); };
    }
    return items;
}

void AlertSheetPopupController::choose(const QString& title) {
    // Only the title tells the buttons apart, so two with equal titles look the same to the
    // command.
    if (command) command->execute(QVariant::fromValue(Tuple::of(title, Ref(this))));
    LogInfo("Block for button: %1", title);
}

#include "moc_AlertSheetPopupController.cpp"
