/*
 * Shows what the dictionaries say of one term. On load the page colours itself, shows either the
 * waiting or the empty view, and starts the lookup, whose result goes through showMeanings into
 * the text view. The colours are read while the view loads, so later changes to them do not reach
 * the page.
 */
#include "platform/ui/dictionary/UIReferenceLibraryViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(UIReferenceLibraryViewController)

namespace {
NSAttributedString textOf(const QList<Dictionary::Entry>& entries,
                          const UIReferenceLibraryViewController::Colors& colors) {
    const NSParagraphStyle airy{.lineSpacing = 3, .paragraphSpacing = 6};
    const auto styled = [&](const QString& text, double size, const QColor& color) {
        return NSAttributedString(text,
                                  {{NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(size))},
                                   {NSForegroundColorAttributeName, color},
                                   {NSParagraphStyleAttributeName, QVariant::fromValue(airy)}});
    };
    NSAttributedString text;
    // Each entry makes two paragraphs, word with reading and then the meaning; no entries give an
    // empty text.
    for (const Dictionary::Entry& entry : entries) {
        text.append(styled(entry.word, 22, colors.text));
        text.append(styled("  " + entry.reading + '\n', 16, colors.secondary));
        text.append(styled(entry.meaning + "\n", 15, colors.text));
    }
    return text;
}
}

void UIReferenceLibraryViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    applyColors();
    termLabel->setText(term.simplified());
    // The bar's buttons call searchWeb, so without that function the bar must stay hidden.
    webBar->setHidden(!searchWeb);
    waitingView->setHidden(!Dictionary::isInstalled());
    emptyView->setHidden(Dictionary::isInstalled());
    if (!Dictionary::isInstalled()) return;
    // The label shows the term with its white space tidied, but the lookup gets it as it was
    // given.
    Dictionary::lookUp(term).then(this,
                                  [this](const QList<Dictionary::Entry>& entries) { showMeanings(entries); });
}

void UIReferenceLibraryViewController::applyColors() {
    view()->setBackgroundColor(colors.page);
    topBar->setBackgroundColor(colors.bar);
    webBar->setBackgroundColor(colors.bar);
    for (const Ref<UIView>& line : lines)
        line->setBackgroundColor(colors.line);
    termLabel->setTextColor(colors.text);
    emptyTitleLabel->setTextColor(colors.text);
    emptyTipLabel->setTextColor(colors.secondary);
    waitingLabel->setTextColor(colors.secondary);
    waitingWheel->setColor(colors.secondary);
}

void UIReferenceLibraryViewController::showMeanings(const QList<Dictionary::Entry>& entries) {
    waitingView->setHidden(true);
    meaningView->setAttributedText(textOf(entries, colors));
    if (!entries.isEmpty()) return;
    // The same view also serves when no dictionary is installed, so its texts are replaced before
    // it is shown.
    emptyTitleLabel->setText("没有查到释义");
    emptyTipLabel->setText("词典里没有这个词");
    emptyView->setHidden(false);
}

UIStatusBarStyle UIReferenceLibraryViewController::preferredStatusBarStyle() {
    // Lightness runs from 0 to 255: a bar of #333333 has 51 and gets light content, a white one
    // has 255 and gets the default.
    return colors.bar.lightness() < 128 ? UIStatusBarStyle::LightContent : UIStatusBarStyle::Default;
}

#include "moc_UIReferenceLibraryViewController.cpp"
