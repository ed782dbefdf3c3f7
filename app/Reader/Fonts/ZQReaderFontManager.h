#pragma once

#include "app/Reader/Fonts/ZQReaderFont.h"
#include "platform/services/SystemFonts.h"

// The fonts of the reader: lists them, fetches one at a time from the system, and keeps each as a file for
// the engine. Main thread only, unless it says otherwise.
class ZQReaderFontManager : public Object {
    Q_OBJECT
public:
    static constexpr int presetFontIndex = 6;

    // Writes the files that every book needs beside the first start, and takes up automatic downloads again.
    static void prepareAtLaunch();
    static ZQReaderFontManager& sharedManager();
    explicit ZQReaderFontManager(SystemFonts& systemFonts);

    const QList<Ref<ZQReaderFont>>& fonts() const { return fonts_; }
    // The one at the stored index, else the preset one. Null only when the application has no list of fonts.
    Ref<ZQReaderFont> currentFont() const;
    QStringList downloadedFontFiles() const;
    QString englishFontFile() const; // written when it is missing

    bool hasFontDownloading() const { return downloading; }
    void downloadFont(const Ref<ZQReaderFont>& font);
    void pauseDownloadFont(const Ref<ZQReaderFont>&) {} // the system can't
    void saveFontListToFile() const;

    // All missing fonts, one after the other, while there is Wi-Fi.
    void checkIfNeedStartAutoDownloadTask(); // when the user has agreed to it
    void startAutoDownloadTask();
    void checkAutoDownloadTask();

    // False when the system has no such font, or the file can't be written. From any thread.
    bool saveSystemFont(const QString& fontName, const QString& path) const;

private:
    void loadFontList();
    void fallBackToPresetFont();
    void registObserver();

    void matchFont(const Ref<ZQReaderFont>& font);
    void saveFontToFile(const Ref<ZQReaderFont>& font);
    void finishDownload(const Ref<ZQReaderFont>& font, bool isSaved);

    SystemFonts& systemFonts;
    QList<Ref<ZQReaderFont>> fonts_;
    bool downloading = false;
    bool autoDownload = false;
};
