/*
 * Speaks the book one paragraph at a time and keeps the shown page in step with the voice. speak
 * sets the current paragraph and starts the synthesizer, progress reports move spokenElement
 * forward, and completion leads to the next paragraph. followVoice compares spokenElement with the
 * page, turns pages towards it and then highlights the paragraph. An unset paragraph.outline while
 * isOn holds means that speech still waits for a page to start from, which didLoadPage picks up.
 */
#include "app/Reader/Speech/ContentSpeech.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Speech/BookParagraphs.h"
#include "platform/core/Log.h"
#include "platform/services/speech/SpeechSynthesizer.h"

ContentSpeech::ContentSpeech(ZQEpubContentViewController& content) : content(content) {}
ContentSpeech::~ContentSpeech() = default;

void ContentSpeech::startTTS() {
    stopTTS();
    content.view()->setUserInteractionEnabled(false);
    synthesizer = make<SpeechSynthesizer>();
    synthesizer->settings.speed = int(ZQGlobal::getTTSSpeechRate());
    synthesizer->settings.voice = ZQGlobal::currentSpeechVoice().toString();
    connect(synthesizer.get(), &SpeechSynthesizer::progressed, this, &ContentSpeech::didProgress);
    connect(synthesizer.get(), &SpeechSynthesizer::completed, this, &ContentSpeech::didComplete);
    startOnCurrentPage();
}

void ContentSpeech::startOnCurrentPage() {
    const ZQPageView* view = drawnPage();
    // Without a drawn page nothing is spoken yet; didLoadPage tries again.
    if (!view) return;
    const ZQBookPage& page = *view->page();
    const ZQParagraph first =
        BookParagraphs(*content.kernel()).firstFrom(page.outline, page.startElementIndex);
    if (!first.text.isNull()) return speak(first);
    if (content.contentDelegate) content.contentDelegate->ttsDidFinished();
}

void ContentSpeech::didLoadPage() {
    if (paragraph.outline) return followVoice();
    if (isOn() && !ttsPaused) startOnCurrentPage();
}

void ContentSpeech::pauseTTS() {
    if (isOn() && !std::exchange(ttsPaused, true)) synthesizer->pauseSpeaking();
}

void ContentSpeech::continueTTS() {
    if (!isOn() || !std::exchange(ttsPaused, false)) return;
    synthesizer->resumeSpeaking();
    // A page may have loaded during the pause, when didLoadPage doesn't start speech, so that is
    // made up for here.
    didLoadPage();
}

void ContentSpeech::stopTTS() {
    if (!isOn()) return;
    content.view()->setUserInteractionEnabled(true);
    // The member is cleared before stopSpeaking runs, so isOn is already false if that call leads
    // back here.
    std::exchange(synthesizer, nullptr)->stopSpeaking();
    cancelHighlightTTSContent();
    paragraph = {};
    ttsPaused = turnsBack = false;
}

void ContentSpeech::setTTSSpeechRate(double rate) {
    if (!isOn()) return;
    synthesizer->settings.speed = int(rate);
    // Speaking again also ends a pause, since speak clears ttsPaused.
    if (paragraph.outline) speak(paragraph);
}

void ContentSpeech::setTTSSpeechVoice(const QString& voice) {
    if (!isOn()) return;
    synthesizer->settings.voice = voice;
    if (paragraph.outline) speak(paragraph);
}

void ContentSpeech::speechNextParagraph(bool isJump) {
    if (!paragraph.outline) return;
    const ZQParagraph next = BookParagraphs(*content.kernel()).after(paragraph);
    turnsBack = false;
    if (!next.text.isNull()) return speak(next);
    // A jump with nothing further stays in the current paragraph and merely ends a pause; only a
    // paragraph spoken to its end goes on to the next purchase or the finish.
    if (isJump) return continueTTS();
    if (content.buysNextChapter()) {
        paragraph = {}; // the voice goes on with the page that comes
        return content.scrollToNextPage(false);
    }
    if (content.contentDelegate) content.contentDelegate->ttsDidFinished();
}

void ContentSpeech::speechPreParagraph() {
    if (!paragraph.outline) return;
    const ZQParagraph previous = BookParagraphs(*content.kernel()).before(paragraph);
    if (previous.text.isNull()) return continueTTS();
    // Set before speak, because speak calls followVoice, which turns back only while this is true.
    turnsBack = true;
    speak(previous);
}

void ContentSpeech::speak(const ZQParagraph& next) {
    cancelHighlightTTSContent();
    paragraph = next;
    ttsPaused = false;
    // There is nothing to stay for in an empty one, so the page that it ends is left at once.
    spokenElement = paragraph.startElementIndex + (BookParagraphs::isEmpty(paragraph) ? 1 : 0);
    synthesizer->startSpeaking(paragraph.text);
    followVoice();
}

void ContentSpeech::didProgress(int percent) {
    const int length = paragraph.endElementIndex - paragraph.startElementIndex;
    // For elements 100 to 160 at 50 percent this gives 130. The maximum keeps the mark from moving
    // back, also from the extra step that speak gives an empty paragraph.
    spokenElement = std::max(spokenElement, paragraph.startElementIndex + length * percent / 100);
    followVoice();
}

void ContentSpeech::didComplete(const QString& error) {
    if (error.isEmpty()) return speechNextParagraph(false);
    LogWarning("%1", error);
}

ZQPageView* ContentSpeech::drawnPage() const {
    ZQPageView* view = content.currentPageView();
    return view && view->page()->pageNumber >= 0 && view->page()->startElementIndex >= 0 ? view : nullptr;
}

// Below 0: the voice is before the page. Above 0: behind it.
int ContentSpeech::sideOfVoice(const ZQPageView& view) const {
    const ZQBookPage& page = *view.page();
    const BookPages pages(content.kernel());
    // Chapters are compared first because element numbers start anew in each; a voice two chapters
    // ahead gives 2.
    if (const int chapters = pages.positionOf(*paragraph.outline) - pages.positionOf(*page.outline))
        return chapters;
    if (spokenElement < page.startElementIndex) return -1;
    // When isLast holds, an element past the page's end still counts as on it, so followVoice
    // doesn't ask for a further page.
    return spokenElement > page.endElementIndex && !pages.isLast(page) ? 1 : 0;
}

void ContentSpeech::followVoice() {
    while (const Ref<ZQPageView> view = drawnPage()) {
        const int side = sideOfVoice(*view);
        if (side >= 0) turnsBack = false;
        // A voice before the page turns it back only after a jump back; otherwise the page is left
        // where it is.
        if (side <= 0 && !turnsBack) return highlightTTSContent();
        turnsBack ? content.scrollToPreviousPage(false) : content.scrollToNextPage(false);
        // If the same page view is still current, the turn has not taken effect and another round
        // would only repeat it; didLoadPage resumes the chase.
        if (!isOn() || content.currentPageView() == view.get()) return; // a reading plan may end it here
    }
}

void ContentSpeech::highlightTTSContent() {
    ZQPageView* view = drawnPage();
    if (view == highlightedView) return;
    cancelHighlightTTSContent();
    // Element numbers of another chapter would mark unrelated text on this page.
    if (view->page()->outline->outlineIndex != paragraph.outline->outlineIndex) return;
    view->highlightContent(paragraph.startElementIndex, paragraph.endElementIndex);
    highlightedView = view;
}

void ContentSpeech::cancelHighlightTTSContent() {
    if (highlightedView) highlightedView->cancelHighlightContent();
    highlightedView = nullptr;
}
