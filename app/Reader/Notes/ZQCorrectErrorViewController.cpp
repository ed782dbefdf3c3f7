#include "app/Reader/Notes/ZQCorrectErrorViewController.h"

#include "app/Common/Owner.h"
#include "app/ZQ50API/Reading/Correction.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCorrectErrorViewController)

void ZQCorrectErrorViewController::buildUI() {
    PassagePage::buildUI();
    const QString caption = "引用部分：";
    NSAttributedString quotation(caption + passage.text.simplified());
    quotation.addAttribute(NSForegroundColorAttributeName, QColor(35, 144, 236), {0, caption.size()});
    contentView->setAttributedText(quotation);
    noteView->setText(TextDraft::load(draftKey()));
    TextDraft::whenTextMayBeLost(*this, [this] { keepDraft(); });
}

void ZQCorrectErrorViewController::viewWillDisappear(bool animated) {
    PassagePage::viewWillDisappear(animated);
    keepDraft();
}

QString ZQCorrectErrorViewController::draftKey() const {
    return Owner::key(QString("correction %1/%2/%3-%4")
                          .arg(bookId)
                          .arg(passage.chapter ? passage.chapter->outlineIndex : -1)
                          .arg(passage.startIndex)
                          .arg(passage.endIndex));
}

void ZQCorrectErrorViewController::keepDraft() { TextDraft::keep(draftKey(), noteView->text(), lastSending); }

// The outcome is told even when the page has been left meanwhile.
void ZQCorrectErrorViewController::send() {
    const QString description = noteView->text().trimmed();
    if (description.isEmpty()) {
        ZQHUD::alertWithMessage(
            "请您帮助我们填写纠错信息，有助于帮助我们及时更正错误，为您提供更好的阅读体验。");
        return;
    }
    if (std::exchange(isSent, true)) return;
    const ZQOutline& chapter = *passage.chapter;
    const Correction correction{.mediaId = bookId,
                                .chapterId = chapter.chapterId.isEmpty() ? chapter.outlineIndex
                                                                         : chapter.chapterId.toLongLong(),
                                .chapterName = passage.chapterName,
                                .startIndex = passage.startIndex,
                                .endIndex = passage.endIndex,
                                .content = passage.text,
                                .correctContent = description};
    const auto request = ZQ50API::correct(correction).onMainThread();
    lastSending = request.withoutValue();
    request.continueWith(nullptr, [self = QPointer(this)](const auto& sending) {
        if (sending.error()) {
            if (self) self->isSent = false;
            return void(ZQHUD::alertWithMessage(sending.error().message));
        }
        ZQHUD::alertWithMessage("纠错信息发送成功，谢谢您的帮助。");
        if (!self) return;
        self->noteView->setText({});
        mainQueueAfter(1.5, self.data(), [self] { self->close(); });
    });
}

#include "moc_ZQCorrectErrorViewController.cpp"
