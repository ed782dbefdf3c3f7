#pragma once

#include "app/Reader/Serial/SerialChapters.h"
#include "app/Reader/Sync/Absence.h"

// Asks for the chapter list of an open serial: at its opening, and again whenever a newer one may matter.
class NewestChapters : public Object {
    Q_OBJECT
public:
    explicit NewestChapters(const Ref<ZQReadBook>& book);

    AsyncTask<SerialChapters::List> load();
    void lookAgain(); // the reader has come to the end of what was the newest; else it looks by itself
    Q_SIGNAL void haveCome(const QList<Ref<ZQOutline>>& chapters); // not those of load()
    Q_SIGNAL void isOwned();                                       // whole, by who has just signed in

private:
    void ask();
    void askForNewUser();
    void noteReading();

    const Ref<ZQReadBook> book;
    const Ref<Absence> absence = make<Absence>();
    AsyncTask<SerialChapters::List> newest;
    double lastLook = 0;
    int seen = 0; // chapters, as the server knows; 0 before there is a list
};
