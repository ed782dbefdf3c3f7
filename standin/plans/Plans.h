#pragma once

#include "standin/core/Call.h"

// Reading plans; the tables' columns stand in Plans.cpp. A training is one book on a daily schedule, a plan a
// few trainings. Who joins a plan gets a row of `planRuns`, and one of `trainingRuns` for each of its books.
// What was read on a day is a row of `trainingDays`: today's rate, the news and the ranks come from those.
namespace standin {
namespace RunStatus {
enum { NotStarted = 0, Reading = 1, Ended = 2 }; // of both kinds of run; a plan that was quit has ended
}

// Plans of the seed by which tests go. lin has finished one plan; she and zhou are in no other.
namespace Plans {
constexpr qint64 poems = 7001;     // free: 唐诗三百首 (a long text), 宋词三百首, 诗经
constexpr qint64 voyages = 7002;   // paid: 白鲸 (a long text), 鲁滨逊漂流记
constexpr qint64 classics = 7003;  // paid: the four great novels
constexpr qint64 oldHomes = 7004;  // lin has finished it
constexpr qint64 poetryTag = 7103; // the interest that leads to `poems`
}

// A training's id follows from its book's.
constexpr qint64 trainingOfBook(qint64 book) { return book - 1'900'000'000 + 8000; }

Rows trainingsOf(World& world, qint64 plan); // rows of `trainings`, in the plan's order
// Nobody pays for a book that he owns. For user 0 it is the price of who owns none.
qint64 priceOfTraining(World& world, qint64 user, const Row& training);
qint64 priceOfPlan(World& world, qint64 user, const Row& plan);

// The user's run of a plan, or none.
Row runOf(World& world, qint64 user, qint64 plan);
// The user's unfinished run of a training, or else the last one, or none.
Row trainingRunOf(World& world, qint64 user, qint64 training);
bool isInTraining(World& world, qint64 user, qint64 book); // so long, the book may be read whole

// For queries of `trainingRuns`: not those that ended as their plan was quit.
inline const QString isFinished =
    "trainingRuns.status = 2 AND NOT EXISTS (SELECT 1 FROM planRuns WHERE planRuns.id = trainingRuns.runId "
    "AND isQuit AND planRuns.endTime <= trainingRuns.endTime)";

// Answers the run's id. Refuses a plan that was quit, and one with a book of another unfinished plan.
qint64 joinPlan(World& world, qint64 user, qint64 plan);
void beginRun(World& world, qint64 run, qint64 time);  // nothing happens to one that has begun
void beginDueRuns(World& world);                       // those whose expected day has come
void endTrainingRun(World& world, qint64 trainingRun); // the plan's run ends with its last one

// What an ended run has earned; it grows with the share that was read. It is given once, at the end of the
// run, or at the first question about one that the seed has ended.
QJsonObject rewardOfTraining(World& world, const Row& trainingRun);
QJsonObject rewardOfPlan(World& world, const Row& run);

double finishRateOf(World& world, qint64 run);
qint64 daysLeftOf(World& world, qint64 run);

// The row of `trainingDays` for the day of a time, and for today. It is made when there is none.
qint64 dayAt(World& world, qint64 trainingRun, qint64 time);
qint64 todayOf(World& world, qint64 trainingRun);
double todayRateOf(World& world, qint64 trainingRun);
// Rows (trainingRunId, userId, rate, changed) of those who read in the last seven days, the best first.
Rows weekRanking(World& world, qint64 training);

// As they are to the user. A training outside a plan has no run.
QJsonObject planJson(World& world, qint64 user, const Row& plan);
QJsonObject trainingJson(World& world, qint64 user, const Row& training, const Row& trainingRun = {});
}
