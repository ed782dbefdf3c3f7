#include "platform/ui/dictionary/UIReferenceLibraryViewController.h"

#include "platform/core/Classes.h"
#include "platform/core/dictionary/Dictionary.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(UIReferenceLibraryViewController)

namespace {
NSAttributedString textOf(const QList<Dictionary::Entry>& entries) {
    const NSParagraphStyle airy{.lineSpacing = 3, .paragraphSpacing = 6};
    const auto styled = [&](const QString& text, double size, const QColor& color) {
        return NSAttributedString(text,
                                  {{NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(size))},
                                   {NSForegroundColorAttributeName, color},
                                   {NSParagraphStyleAttributeName, QVariant::fromValue(airy)}});
    };
    NSAttributedString text;
    for (const Dictionary::Entry& entry : entries) {
        text.append(styled(entry.word, 22, Look::text()));
        text.append(styled("  " + entry.reading + '\n', 16, Look::secondary()));
        text.append(styled(entry.meaning + "\n", 15, Look::text()));
    }
    return text;
}
}

void UIReferenceLibraryViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    termLabel->setText(term.simplified());
    webBar->setHidden(!searchWeb);
    emptyView->setHidden(Dictionary::isInstalled());
    Dictionary::lookUp(term).then(this, [this](const QList<Dictionary::Entry>& entries) {
        meaningView->setAttributedText(textOf(entries));
        if (!Dictionary::isInstalled() || !entries.isEmpty()) return;
        emptyTitleLabel->setText("没有查到释义");
        emptyTipLabel->setText("词典里没有这个词");
        emptyView->setHidden(false);
    });
}

#include "moc_UIReferenceLibraryViewController.cpp"
