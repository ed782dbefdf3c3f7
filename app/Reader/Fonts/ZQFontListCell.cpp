/*
 * Fills a row from a font and keeps it up to date through the font's signals. setFont moves the
 * connections from the old font to the new one, and prepareForReuse drops the font altogether.
 * Taps on the button are left to the delegate.
 */
#include "app/Reader/Fonts/ZQFontListCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQFontListCell)

namespace {
constexpr double nameSize = 14;

QString stateImageName(const ZQReaderFont& font) {
    if (font.fontState() == ZQFontStateNotDownloaded) return "iPhone_BT_159";
    // Every state between the two ends shares this image. The mark counts only for a downloaded
    // font.
    if (font.fontState() != ZQFontStateDownloaded) return "iPhone_BT_161";
    return font.selected() ? "iPhone_BT_165" : "iPhone_BT_163";
}

QString progressText(const ZQReaderFont& font) {
    // A progress of 0.256 reads 26%.
    const QString percentage = QString::number(font.downloadProgress() * 100, 'f', 0) + '%';
    if (font.fontState() == ZQFontStateDownloading) return "下载中" + percentage;
    if (font.fontState() == ZQFontStateInterrupted) return "已下载" + percentage;
    return "";
}
}

void ZQFontListCell::setFont(const Ref<ZQReaderFont>& font) {
    // Setting the same font again would otherwise connect its signals twice.
    if (font_ == font) return;
    // Without this, a reused row would still answer to the font it showed before.
    if (font_) font_->disconnect(this);
    font_ = font;
    if (!font) return;
    connect(font.get(), &ZQReaderFont::fontStateChanged, this, &ZQFontListCell::updateFontState);
    connect(font.get(), &ZQReaderFont::selectedChanged, this, &ZQFontListCell::updateFontState);
    connect(font.get(), &ZQReaderFont::downloadProgressChanged, this,
            &ZQFontListCell::updateFontDownloadProgress);
    fontNameLabel->setText(font->displayFontName);
    fontSizeLabel->setText(font->fontSizeStr);
    updateFontState();
}

void ZQFontListCell::prepareForReuse() {
    UITableViewCell::prepareForReuse();
    for (const auto& label : {fontNameLabel, fontSizeLabel, messageLabel})
        label->setText("");
    // updateFontState sets a face only for downloaded fonts, so the last one's face would stay on
    // the next name.
    fontNameLabel->setFont(UIFont::systemFontOfSize(nameSize));
    setFont(nullptr);
}

void ZQFontListCell::updateFontState() {
    stateButton->setImage(UIImage::imageNamed(stateImageName(*font_)));
    if (font_->fontState() == ZQFontStateDownloaded)
        fontNameLabel->setFont(UIFont::face(font_->fontName, nameSize));
    updateFontDownloadProgress();
}

void ZQFontListCell::updateFontDownloadProgress() { messageLabel->setText(progressText(*font_)); }

void ZQFontListCell::stateButtonClicked() {
    if (delegate) delegate->rightButtonClickedInCell(this);
}

#include "moc_ZQFontListCell.cpp"
