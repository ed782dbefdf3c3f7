#pragma once

#include <QHash>
#include <QPointer>
#include <QWebEngineProfile>

// What all pages share, and what they may reach. Nothing is written to the disk, and nothing read from it.
class Profile : public QWebEngineProfile {
public:
    static void registerSchemes(); // before the application object

    Profile();

    // Serves the bytes under a name of the local scheme for as long as the owner lives.
    QString offer(const QString& name, const QByteArray& type, const QByteArray& bytes, QObject* owner);

private:
    class Guard;
    class Server;
    struct Offer {
        QByteArray type;
        QByteArray bytes;
    };

    QHash<QString, Offer> offers;
};
