#pragma once

#include <QObject>

class ZQReaderViewController;

// The hints that teach the reading screen, each once in an installation. One counts as shown when it comes.
class ReaderTips : public QObject {
public:
    explicit ReaderTips(ZQReaderViewController& reader) : reader(reader) {}

    void showReaderTipIfNecessary();  // where to tap; then the button that reads aloud
    void showSettingTipIfNecessary(); // then the question what the application shall open with
    void showCategoryTipIfNecessary();
    void showBightnessTipIfNecessary();

private:
    void showTTSTipIfNecessary();
    void showOpenLastReadTip();
    void showBand(const QString& image, double aboveMiddle);
    std::function<void()> continuation(void (ReaderTips::*next)());

    ZQReaderViewController& reader;
};
