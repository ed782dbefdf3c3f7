/*
 * Runs short judging scripts and checks the result that comes back. A script reads question.value
 * and answer.value and reports through recordResult; if it fails or runs out of time, the answer
 * counts as wrong.
 */
#include "engine/forms/QuizScript.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <poll.h>
#include <thread>
#include <unistd.h>

namespace engine::test {
namespace {

using namespace std::chrono_literals;

QuizResult judge(const std::string& script, const std::vector<std::string>& answers = {}) {
    return QuizScript(script).judgeAnswer("poet", answers);
}

TEST(QuizScript, ReportsItsJudgement) {
    QuizResult result =
        judge("recordResult(question.value == 'poet', 5, answer.value.join('+'), '好')", {"李", "白"});
    EXPECT_TRUE(result.correct);
    EXPECT_EQ(result.score, 5);
    EXPECT_EQ(result.firstMessage, "李+白");
    EXPECT_EQ(result.secondMessage, "好");
    // Without answers the script still gets a list, whose length of 0 becomes the score.
    EXPECT_EQ(judge("recordResult(true, answer.value.length)").score, 0);
    EXPECT_EQ(judge("recordResult(true)").firstMessage, "undefined");
}

TEST(QuizScript, GivesPointsForRightAnswersOnly) {
    // A wrong answer earns no points, but it may cost some: 5 becomes 0 while -1 stays.
    EXPECT_EQ(judge("recordResult(false, 5)").score, 0);
    EXPECT_EQ(judge("recordResult(false, -1)").score, -1);
}

TEST(QuizScript, CountsAnythingBrokenAsWrong) {
    // Three of these report true before or while they fail; a report counts only if the script
    // ends well.
    for (const char* script :
         {"recordResult(true, 5", "recordResult(true, 5); undefinedFunction()", "",
          "function f() { return f() } recordResult(true); f()", "var s = 'x'; while (true) s += s;"}) {
        QuizResult result = judge(script);
        EXPECT_FALSE(result.correct) << script;
        EXPECT_EQ(result.firstMessage, "") << script;
    }
}

TEST(QuizScript, EndsAScriptThatDoesNotEnd) {
    // The 100 ms belong to the object, so the first call uses them up for the second, which would
    // not loop.
    QuizScript script("if (question.value == 'loop') while (true); recordResult(true)", 100ms);
    EXPECT_FALSE(script.judgeAnswer("loop", {}).correct);
    // The time is up for all questions.
    EXPECT_FALSE(script.judgeAnswer("other", {}).correct);
}

// Else whoever reads what another thread writes would wait for the script, too.
TEST(QuizScript, KeepsNoFileOfTheProgramOpen) {
    int pipe[2];
    ASSERT_EQ(pipe2(pipe, O_CLOEXEC), 0);
    std::thread runner([] { QuizScript("while (true);", 1s).judgeAnswer("poet", {}); });
    std::this_thread::sleep_for(50ms);
    close(pipe[1]);
    // Closing the last write end wakes poll. A copy held by the script's process would keep it
    // waiting past 700 ms, as the script runs for a second.
    pollfd waiting{pipe[0], POLLIN, 0};
    EXPECT_EQ(poll(&waiting, 1, 700), 1);
    runner.join();
    close(pipe[0]);
}

}
}
