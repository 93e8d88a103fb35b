// Tests background tasks, and how they report to the main thread.
#include "stock/foundation/tasks.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/run/frame.h"
#include "engine/run/frames_test.h"
#include "foundation/heard_test.h"

using ThreadsTest = HearingTest;

TEST_F(ThreadsTest, OtherThreadsCanStartCoroutinesOnTheMainThread) {
  auto say = [](const char* word) { return [=](const Component& host) { return SayTwice(host, word); }; };
  std::thread([=] {
    ThreadManager::MainThread(say("late "));
    ThreadManager::MainThread(HostedSequence());
    ThreadManager::DealyCall(0s, nullptr);
  }).join();
  ThreadManager::MainThread(say("now "));
  EXPECT_EQ(heard, "now ");
  Frames(1);
  EXPECT_EQ(heard, "now late ");
  Frames(15);
  EXPECT_EQ(heard, "now late now late ");
  EXPECT_TRUE(errors.empty());
}

TEST_F(ThreadsTest, TasksReportOnTheMainThread) {
  static bool wasHere = true;
  static int result = 0;
  ThreadRuner runner;
  runner.Task([] { return wasHere = ThreadManager::IsMainThread(), 42; })
      ->Delay(0.1s)
      .OnComplete([](std::any answer) { result = std::any_cast<int>(answer) * ThreadManager::IsMainThread(); })
      .Start();
  runner.Task([] { throw std::runtime_error("no net"); })
      ->OnComplete([] { heard += "done"; })
      .OnError([](std::string error) { heard += error; })
      .Start();
  runner.Task([] { throw std::runtime_error("unheard"); })->Start();
  runner.Task([] { heard += "cancelled"; })->Delay(0.05s).Start()->Cancel();
  for (int frame = 0; frame < 10; frame++) {
    runner.Update();
    NextFrameOfGame();
    if (frame < 5) EXPECT_EQ(result, 0);
  }
  EXPECT_FALSE(wasHere);
  EXPECT_EQ(result, 42);
  EXPECT_EQ(heard, "no net");
  EXPECT_EQ(errors, std::vector<std::string>{"A task failed: unheard"});
}

TEST_F(ThreadsTest, ChildThreadRunsOnlyTheFirstTask) {
  static std::atomic<int> begun = 0;
  for (int i = 0; i < 2; i++) ThreadManager::ChildThread([] { begun++; });
  FinishBackgroundWork();
  EXPECT_EQ(begun, 1);
}
