/*
 * Adds a count stepper to the rows of the paper cart and colours the invitation to choose a gift.
 * The stepper's new value is reported as an event and not written to the model here; the receiver
 * does that. Cells without a stepper or mark skip what concerns them.
 */
#include "app/Cart/Cells/PaperBookCartCell.h"

#include "app/ZQ50API/Cart/PaperCart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

#include <QRegularExpression>

REGISTER_CLASS(PaperBookCartCell)
REGISTER_CLASS(PbookCartExchangeCell)
REGISTER_CLASS(ExchangeHeaderCell)

void PaperBookCartCell::awakeFromNib() {
    CheckedCartCell::awakeFromNib();
    if (!stepperControl) return;
    stepperControl->newValueChannel().subscribe(this, [this](qint64 count) {
        // The model still has the old count at this point: 2 in the model and 3 in the stepper
        // gives Increased.
        notifyEvent(count > valueAtPath(model(), "count").toLongLong() ? Increased : Decreased,
                    stepperControl);
    });
}

void PaperBookCartCell::setModel(const QVariant& model) {
    // Must stay ahead of the base call, which replaces the model that the event is compared with
    // and reported for.
    if (stepperControl) stepperControl->sendScheduledEvent(); // which is about the model before
    CheckedCartCell::setModel(model);
    const auto item = refIn<PaperBookCartCellViewModel>(model);
    if (!item || !markImageView) return;
    follow(item.get(), "checkable", [this](const QVariant& on) { markImageView->setHidden(!on.toBool()); });
    if (!stepperControl) return;
    follow(item.get(), "editMode", [this](const QVariant& editing) {
        stepperControl->setUserInteractionEnabled(!editing.toBool());
        stepperControl->setAlpha(editing.toBool() ? 0.4 : 1);
    });
}

void ExchangeHeaderCell::awakeFromNib() {
    const QString prompt = promptLabel->text();
    NSAttributedString text(
        prompt,
        NSTextAttributes::builder().fontWithName("FZLTHK--GBK1-0", 11).textColor({102, 102, 102}).attributes);
    // Finds the price in braces together with its unit: in "加{10}元换购" the match starts at 1 and is
    // 5 long.
    const QRegularExpressionMatch price = QRegularExpression(R"(\{.*\}元)").match(prompt);
    text.addAttribute(NSForegroundColorAttributeName, Look::accent(),
                      {price.capturedStart(), price.capturedLength()});
    promptLabel->setAttributedText(text);
    setContentAsAttributedString(promptLabel.get(), true);
    ZQ50BindableTableViewCell::awakeFromNib();
}

#include "moc_PaperBookCartCell.cpp"
