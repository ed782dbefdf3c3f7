/*
 * Edits a bar's brief and lets the user go on once it holds between 1 and 100 characters, not
 * counting spaces. The text is kept in a draft, and goOn either hands over to finishBlock or
 * carries the name, brief and book to the tag page.
 */
#include "app/BookBar/Create/CreateBarBriefController.h"

#include "app/BookBar/Create/BarTagController.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(CreateBarBriefController)

void CreateBarBriefController::buildUI() {
    ZQViewController::buildUI();
    if (title().isEmpty()) setTitle("新建");
    barNameLabel->setText("吧名：" + barName);
    if (!buttonTitle.isNull()) nextButton->setTitle(buttonTitle);
    textView->setText(descText);
    // Changing a bar's brief has a draft under that bar's name, so it doesn't mix with the draft
    // of a bar being created.
    if (finishBlock)
        keepEdit(Draft::of("barBriefDraft " + barName), *textView);
    else
        Draft::of("newBar")->bind(*textView, "brief");
    // The draft may have put in another text, and the delegate isn't set yet, so the limit and the
    // button are brought up to date by hand.
    if (textView->text() != descText) textViewDidChange(textView.get());
    textView->setDelegate(this);
    textView->becomeFirstResponder();
}

void CreateBarBriefController::textViewDidChange(UITextView*) {
    constexpr int longestBrief = 100;
    QString measured = textView->text().remove(' ');
    // Marked text is still being composed by the input method, and cutting it would break the
    // input. Until it is settled, a text of 103 characters stays but disables the button.
    if (measured.size() > longestBrief && !textView->markedTextRange()) {
        measured = cutToWholeCharacters(measured, longestBrief);
        // Writes back the measured text, so a brief that is cut loses its spaces too; one within
        // the limit keeps them.
        textView->setText(measured);
        ZQHUD::alertWithMessage("超出字数限制", view());
    }
    nextButton->setEnabled(!measured.isEmpty() && measured.size() <= longestBrief);
}

void CreateBarBriefController::goOn() {
    // Called through a local copy, so that the function outlives the member if closing the page
    // destroys it.
    if (const auto finish = finishBlock) return finish();
    const auto next = make<BarTagController>();
    next->barName = barName;
    next->barContent = textView->text();
    next->bookID = bookID;
    ZQRoute::route().pushView(next);
}

#include "moc_CreateBarBriefController.cpp"
