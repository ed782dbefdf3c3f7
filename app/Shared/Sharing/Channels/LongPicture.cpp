#include "app/Shared/Sharing/Channels/LongPicture.h"

#include "app/Common/UserInfo.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQPageStyle.h"
#include "app/Services/OpenBooks/ShowsBook.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/UIViewController.h"

#include <QRegularExpression>
#include <QTextBoundaryFinder>

namespace {
// In one pass, so that nothing that is put in is taken for a placeholder.
QString filledTemplate(const QString& name, const QHash<QString, QString>& values) {
    static const QRegularExpression placeholder(R"(\{([\w-]+)\})");
    const QString form = Files::read(YCFileManager::bundleResourcePath(name)).value_or("");
    QString html;
    qsizetype done = 0;
    for (const QRegularExpressionMatch& match : placeholder.globalMatch(form)) {
        html +=
            form.mid(done, match.capturedStart() - done) + values.value(match.captured(1), match.captured());
        done = match.capturedEnd();
    }
    return html + form.mid(done);
}

QString asHTML(const QString& text) { return text.toHtmlEscaped().replace('\n', "<br/>"); }
QString bundledPicture(const QString& name) {
    return YCFileManager::bundleResourcePath(name).toHtmlEscaped();
}

QString quoteHTML(const QString& passage) {
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, passage);
    const qsizetype first = std::max<qsizetype>(characters.toNextBoundary(), 0);
    return filledTemplate("quote.html", {{"quote-first-letter", asHTML(passage.left(first))},
                                         {"quote-last", asHTML(passage.mid(first))}});
}

QString noteHTML(const QString& note, const QString& portraitFile) {
    if (note.isEmpty()) return {};
    const QString name = UserInfo::sharedInstance().nickName; // userName is what they sign in with
    return filledTemplate("note.html", {{"note-image-url", bundledPicture("booknote_biji_character.png")},
                                        {"user-portrait", portraitFile.toHtmlEscaped()},
                                        {"user-name", asHTML(name.isEmpty() ? "Velmora书友" : name)},
                                        {"note-content", asHTML(note)},
                                        {"date-in-chinese", LongPicture::dateToChinese()}});
}

// Answers the file; an empty text when the picture can't be had.
QString savedAs(const QString& name, const QImage& picture) {
    const QString file = Sandbox::temporary() + '/' + name;
    return picture.save(file, "JPEG", 90) ? file : QString();
}

AsyncTask<QString> downloadImageToName(const QString& address, const QString& name) {
    return ImageCache::shared()
        .load(address, ImageCache::RetryFailed | ImageCache::HighPriority)
        .continueWith(nullptr, [name](const AsyncTask<ImageCache::Picture>& task) {
            return task.succeeded() ? savedAs(name, task.result().image) : QString();
        });
}

AsyncTask<QString> portraitOfUser() {
    const QString address = UserInfo::sharedInstance().headportrait;
    if (!address.isEmpty()) return downloadImageToName(address, "userportrait.jpg");
    return AsyncTask<QString>::withValue(YCFileManager::bundleResourcePath("booknote_userhead_default.png"));
}

ZQKernel* kernelIn(UIViewController* page) {
    if (!page) return nullptr;
    if (const auto* content = dynamic_cast<const ShowsBook*>(page)) return content->kernel();
    for (const Ref<UIViewController>& child : page->childViewControllers())
        if (ZQKernel* kernel = kernelIn(child.get())) return kernel;
    return nullptr;
}

UIImage drawnBy(ZQKernel& kernel, const QString& html) {
    const Ref<ZQPageStyle> style = kernel.pageStyle();
    const QImage pixels =
        kernel.renderString(html, true, int(style->screenSize.width()), 0, 1, style->margine);
    return pixels.isNull() ? UIImage() : UIImage(pixels, UIImage::screenScale);
}

QString numeral(int digit) { return QString("零一二三四五六七八九").mid(digit, 1); }

QString numberInChinese(int number) {
    return (number >= 20 ? numeral(number / 10) : "") + (number >= 10 ? "十" : "") +
           (number % 10 ? numeral(number % 10) : "");
}
}

std::optional<AsyncTask<UIImage>> LongPicture::of(const Ref<ShareInfo>& info, UIViewController* parent) {
    const Ref<ZQKernel> kernel(info->isPassageOrNote() ? kernelIn(parent) : nullptr);
    if (!kernel) return {};
    const QString coverName = "bookcover.jpg";
    const AsyncTask<QString> cover =
        info->imageURL.isEmpty() ? AsyncTask<QString>::withValue(savedAs(coverName, info->image.pixels()))
                                 : downloadImageToName(info->imageURL, coverName);
    return portraitOfUser().then(nullptr, [=](const QString& portraitFile) {
        return cover.then(nullptr, [=](const QString& coverFile) {
            return drawnBy(*kernel, formatLongWeiboHTML(*info, coverFile, portraitFile));
        });
    });
}

QString LongPicture::formatLongWeiboHTML(const ShareInfo& info, const QString& coverFile,
                                         const QString& portraitFile) {
    const QString source = info.title.isEmpty() ? "" : "——引用自《" + info.title + "》";
    const QString title = filledTemplate(
        "title.html", {{"book-title", asHTML(source)}, {"book-cover-url", coverFile.toHtmlEscaped()}});
    const QString sign =
        filledTemplate("qrcode.html", {{"qrcode-image-url", bundledPicture("booknote_image_qrcode.png")},
                                       {"from", "来自「Velmora读书」客户端"}});
    return filledTemplate("main.html",
                          {{"backgroundImageUrl", bundledPicture("booknote_image_share_background.jpg")},
                           {"quoteHtml", quoteHTML(info.routeInfo->summary)}, // which no channel has cut
                           {"titleHtml", title},
                           {"noteHtml", noteHTML(info.routeInfo->noteRealize, portraitFile)},
                           {"qrcodeHtml", sign}});
}

QString LongPicture::dateToChinese(const QDate& date) {
    QString year;
    for (const QChar digit : QString::number(date.year()))
        year += numeral(digit.digitValue());
    return year + "年" + numberInChinese(date.month()) + "月" + numberInChinese(date.day()) + "日";
}
