/*
 * Lets the reader report an error in a passage. The text field is bound to a draft that belongs to
 * exactly this passage, and send() passes the report through that draft. Its outcome comes back as
 * a message, and success also closes the page.
 */
#include "app/Reader/Notes/ZQCorrectErrorViewController.h"

#include "app/ZQ50API/Reading/Correction.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCorrectErrorViewController)

void ZQCorrectErrorViewController::buildUI() {
    PassagePage::buildUI();
    const QString caption = "引用部分：";
    NSAttributedString quotation(caption + passage.text.simplified());
    // Only the caption is coloured; the range ends where the quotation begins.
    quotation.addAttribute(NSForegroundColorAttributeName, QColor(35, 144, 236), {0, caption.size()});
    contentView->setAttributedText(quotation);
    // Book 12, chapter 3 and positions 40 to 52 give "correction 12/3/40-52". Without a chapter
    // the number is -1.
    draft = Draft::of(QString("correction %1/%2/%3-%4")
                          .arg(bookId)
                          .arg(passage.chapter ? passage.chapter->outlineIndex : -1)
                          .arg(passage.startIndex)
                          .arg(passage.endIndex));
    draft->bind(*noteView);
}

// The outcome is told even when the page has been left meanwhile.
void ZQCorrectErrorViewController::send() {
    // Spaces alone count as nothing written.
    const QString description = noteView->text().trimmed();
    if (description.isEmpty()) {
        ZQHUD::alertWithMessage(
            "请您帮助我们填写纠错信息，有助于帮助我们及时更正错误，为您提供更好的阅读体验。");
        return;
    }
    const ZQOutline& chapter = *passage.chapter;
    const Correction correction{.mediaId = bookId,
                                .chapterId = chapter.chapterId.isEmpty() ? chapter.outlineIndex
                                                                         : chapter.chapterId.toLongLong(),
                                .chapterName = passage.chapterName,
                                .startIndex = passage.startIndex,
                                .endIndex = passage.endIndex,
                                .content = passage.text,
                                .correctContent = description};
    const auto sending = draft->send([&] { return ZQ50API::correct(correction).onMainThread(); });
    // The page is held weakly, so an answer does not keep it alive. The messages need no page, and
    // only the closing depends on it.
    sending.continueWith(nullptr, [self = QPointer(this)](const auto& ended) {
        if (ended.isCancelled()) return; // one is on its way
        if (ended.error()) return void(ZQHUD::alertWithMessage(ended.takeError().message));
        ZQHUD::alertWithMessage("纠错信息发送成功，谢谢您的帮助。");
        // The delay leaves the page up for a moment beneath the message.
        if (self) mainQueueAfter(1.5, self.data(), [self] { self->close(); });
    });
}

#include "moc_ZQCorrectErrorViewController.cpp"
