#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

#include <functional>

// The fonts that the system has or can download, by their PostScript names. Here they are the faces that are
// installed on this machine, and no other can be downloaded. From any thread.
class SystemFonts {
public:
    struct Table {
        quint32 tag;
        QByteArray data;
    };
    // DidFinish comes last, also after DidFail.
    enum MatchingState { DidBegin, WillBeginDownloading, Downloading, DidFail, DidFinish };
    using ProgressHandler = std::function<void(MatchingState state, double percentage)>;

    static SystemFonts& shared();
    virtual ~SystemFonts() = default;

    virtual bool hasFont(const QString& name) const;
    virtual QList<Table> tablesOfFont(const QString& name) const; // none when it doesn't have the font
    // Gets the font onto the device. The handler is called off the main thread.
    virtual void matchFont(const QString& name, const ProgressHandler& handler);
};
