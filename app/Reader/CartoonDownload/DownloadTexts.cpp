/*
 * Turns lists of chapters and counts of bytes into the grey captions of the download page. Both
 * captions sum up the sizes of their chapters and join two pieces of styled text; the one for the
 * selection ends with the free space on the disk.
 */
#include "app/Reader/CartoonDownload/DownloadTexts.h"

#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/ui/UIFont.h"

namespace {
QString spaceSizeOf(const QList<Ref<ZQOutline>>& chapters) {
    float megabytes = 0;
    // The sum keeps its unit however large it grows: 2048 reads 2048.00M. An empty list gives
    // 0.00M.
    for (const Ref<ZQOutline>& chapter : chapters)
        megabytes += chapter->resourceSize;
    return QString::number(megabytes, 'f', 2) + 'M';
}

NSAttributedString greyText(const QString& text, int grey, double size) {
    return NSAttributedString(text,
                              {{NSForegroundColorAttributeName, QColor(grey, grey, grey)},
                               {NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(size))}});
}
}

// In the largest unit of which it is a tenth.
QString DownloadTexts::calcSpaceString(qint64 bytes) {
    for (const auto& [bits, unit] : {std::pair(30, "GB"), std::pair(20, "MB"), std::pair(10, "KB")}) {
        // 200 MB is 0.195 of a GB, which passes, and reads 0.2GB. 50 MB is only 0.049 of a GB, so
        // the loop goes on and gives 50.0MB.
        const double amount = double(bytes) / double(1 << bits);
        if (amount >= 0.1) return QString::number(amount, 'f', 1) + unit;
    }
    // Less than a tenth of a KB, up to 102 bytes, stays a bare number without a unit.
    return QString::number(bytes);
}

NSAttributedString DownloadTexts::selectedChapterAttributedString(const QList<Ref<ZQOutline>>& selection) {
    NSAttributedString text =
        greyText(QString("您已选%1集，共%2").arg(selection.size()).arg(spaceSizeOf(selection)), 136, 10);
    text.append(greyText(" 剩余" + calcSpaceString(ZQSandboxHelper::freeDiskSpace()), 186, 10));
    return text;
}

NSAttributedString DownloadTexts::showChapterHeaderInfo(const QString& title,
                                                        const QList<Ref<ZQOutline>>& chapters) {
    NSAttributedString text = greyText(title, 136, 14);
    text.append(greyText(QString(" （%1个，共%2）").arg(chapters.size()).arg(spaceSizeOf(chapters)), 136, 9));
    return text;
}
