#pragma once

#include "platform/services/speech/SpeechEngine.h"

// The voices that are installed, as they were when they were last read. Main thread only.
class SpeechUtility : public QObject {
    Q_OBJECT
public:
    static SpeechUtility& shared();

    void parseSpVcn(); // reads them
    Q_SIGNAL void didReadVoices();

    const QList<SpeechVoice>& vcnList() const { return voices; }
    bool isVcnAvailable(const QString& name) const;
    QString defaultVcn() const { return voices.value(0).name; }

private:
    QList<SpeechVoice> voices;
};
