#pragma once

#include "app/Services/OpenBooks/Kernel/ZQParagraph.h"

#include <QPointer>

class SpeechSynthesizer;
class ZQEpubContentViewController;
class ZQPageView;

// The content controller's part that reads aloud: paragraph by paragraph, with the pages and the highlight
// following. Meanwhile the pages take no touches.
class ContentSpeech : public QObject {
public:
    explicit ContentSpeech(ZQEpubContentViewController& content);
    ~ContentSpeech() override;

    bool isOn() const { return bool(synthesizer); }
    bool isPaused() const { return ttsPaused; }
    const ZQParagraph& curSpeechParagraph() const { return paragraph; }

    void startTTS(); // from the page in sight, with the stored speed and voice
    void pauseTTS();
    void continueTTS();
    void stopTTS();
    // Both begin the paragraph again.
    void setTTSSpeechRate(double rate);
    void setTTSSpeechVoice(const QString& voice);
    void speechNextParagraph(bool isJump);
    void speechPreParagraph();

    void didLoadPage(); // the voice doesn't wait for pages; they catch up with it

private:
    void startOnCurrentPage();
    void speak(const ZQParagraph& next);
    void didProgress(int percent);
    void didComplete(const QString& error);

    ZQPageView* drawnPage() const;
    int sideOfVoice(const ZQPageView& view) const;
    void followVoice();
    void highlightTTSContent();
    void cancelHighlightTTSContent();

    ZQEpubContentViewController& content;
    Ref<SpeechSynthesizer> synthesizer;
    ZQParagraph paragraph;
    int spokenElement = 0; // the one that should be in sight
    bool ttsPaused = false;
    bool turnsBack = false; // after a jump back, until its page is in sight
    QPointer<ZQPageView> highlightedView;
};
