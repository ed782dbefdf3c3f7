/*
 * Base of the pages on which the reader writes about a passage. It sets the colours and the bar
 * buttons, brings up the keyboard when the page appears, and keeps the text within the limit of
 * NoteStore while showing how much is left. Subclasses fill in the quotation and do the sending or
 * saving.
 */
#include "app/Reader/Notes/PassagePage.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Notes/NoteStore.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/ui/UINavigationController.h"

void PassagePage::buildUI() {
    ZQViewController::buildUI();
    allHideAD = true;
    view()->setBackgroundColor({246, 245, 241});
    // Comes after the day colour, which it replaces.
    if (ZQGlobal::getReaderNightModeState()) darken();
    if (UIView* bar = navigationBarBackground()) bar->setBackgroundColor(Qt::black);
    navigationItem()->setLeftBarButtonItem(make<UIBarButtonItem>(Ref<UIView>(backButton)));
    navigationItem()->setRightBarButtonItem(make<UIBarButtonItem>(Ref<UIView>(saveButton)));
    noteView->setDelegate(this);
}

void PassagePage::darken() {
    const auto colors = ZQReaderSettingValues::pageColors(true);
    view()->setBackgroundColor(colors.page);
    contentView->setTextColor(colors.text);
    noteView->setBackgroundColor(colors.row);
    noteView->setBorderColor(colors.line);
    noteView->setTextColor(colors.text);
}

void PassagePage::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    // Counts the text that is there before any typing, such as a restored draft.
    textViewDidChange(noteView.get());
    noteView->becomeFirstResponder();
}

void PassagePage::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    noteView->resignFirstResponder();
}

void PassagePage::touchesBegan(const UITouches& touches, const UIEvent& event) {
    ZQViewController::touchesBegan(touches, event);
    noteView->resignFirstResponder();
}

void PassagePage::textViewDidChange(UITextView*) {
    using NoteStore::longestText;
    // Text still being composed by an input method is left alone, as replacing it would break off
    // the composition. It may therefore pass the limit for a while: at 1003 the label shows 0, and
    // the cut to 1000 follows once the text is committed.
    if (!noteView->markedTextRange() && noteView->text().size() > longestText)
        noteView->setText(cutToWholeCharacters(noteView->text(), longestText));
    const qsizetype leftWordsNumber = std::max<qsizetype>(0, longestText - noteView->text().size());
    leftWordsLabel->setText(QString("剩余%1字").arg(leftWordsNumber));
}

void PassagePage::close() {
    // Acts only when the page sits in a navigation controller that was itself presented.
    if (navigationController() && navigationController()->presentingViewController())
        navigationController()->dismissViewController(true);
}

#include "moc_PassagePage.cpp"
