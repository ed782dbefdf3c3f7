#pragma once

#include "standin/core/Deadlines.h"

namespace standin {
// What the topics have declared.
struct Registry {
    struct Seeding {
        QStringList after;
        Topics::Seed run;
    };

    QMap<QString, QString> tables; // with their columns
    QStringList possessions;
    QMap<QString, Seeding> seeds;
    QList<Topics::Deadline> deadlines;
    QMap<QString, Topics::Action> actions;
    QMap<QString, Topics::Server> downloads;
    QMap<QString, Topics::Server> paths;
    QMap<QString, QString> blocks; // the file of each

    static const Registry& shared();
};

// Makes the tables that a world lacks or has in an older form, and runs the seeds that it has not had.
void bringUpToDate(World& world);
}
