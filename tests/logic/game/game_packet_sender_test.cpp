/*
 * Checks that GamePacketSender keeps its list of handlers in order while handlers change it, send
 * again, throw or outlive it. The fixture gives each handler a letter and an optional plan, and
 * calls_of_send() returns the letters in the order in which they were called. The last test uses
 * GamePacketClient instead, which holds subscriptions for its owner.
 */
#include "logic/game/game_packet_sender.h"

#include <gmock/gmock.h>

#include <map>
#include <optional>

#include "logic/game/game_packet_client.h"

namespace zarno::game::logic {
namespace {

using enum GameActionId;
using testing::ElementsAre;

// Handlers with names. Each writes its name down and then does, once, what the test has planned for it.
class GamePacketSenderTest : public testing::Test {
 protected:
  template <GameActionId id = tip_used>
  void subscribe(char name) {
    subscriptions_[name] = sender_->subscribe<id>([this, name] {
      calls_.push_back(name);
      // extract() takes the plan out of the map before it runs. A plan that sends the same action
      // would otherwise start itself again without end.
      if (const auto plan = plans_.extract(name)) plan.mapped()();
    });
  }
  void unsubscribe(char name) { sender_->unsubscribe(subscriptions_[name]); }
  template <GameActionId id = tip_used>
  std::string calls_of_send() {
    calls_.clear();
    sender_->send<id>();
    return calls_;
  }

  // Optional, so that a test can destroy the sender while a client still refers to it.
  std::optional<GamePacketSender> sender_{std::in_place};
  std::map<char, std::weak_ptr<GamePacketSender::Subscription>> subscriptions_;
  std::map<char, std::function<void()>> plans_;
  std::string calls_;
};

TEST_F(GamePacketSenderTest, HandlersMayUnsubscribeWhileTheActionIsBrought) {
  for (const char name : {'a', 'b', 'c'}) subscribe(name);
  plans_['a'] = [this] { unsubscribe('b'); };
  EXPECT_EQ(calls_of_send(), "ac");

  // The second call finds the subscription already gone and has to do nothing. The handlers after
  // it must still be reached.
  plans_['a'] = [this] { unsubscribe('a'), unsubscribe('a'); };
  EXPECT_EQ(calls_of_send(), "ac");
  EXPECT_EQ(calls_of_send(), "c");
  EXPECT_EQ(calls_of_send<foul>(), "");
}

TEST_F(GamePacketSenderTest, WhoSubscribesDuringTheSendStillGetsTheAction) {
  subscribe('a');
  subscribe('b');
  // New handlers go to the end, and the running send reaches them, even d, which is added by a
  // handler that was itself added on the way.
  plans_['a'] = [this] { subscribe('c'); };
  plans_['c'] = [this] { subscribe('d'); };
  EXPECT_EQ(calls_of_send(), "abcd");
}

TEST_F(GamePacketSenderTest, HandlersMaySendThemselves) {
  for (const char name : {'a', 'b', 'c'}) subscribe(name);
  subscribe<foul>('x');
  // The outer send calls a, whose plan sends again and gives "abc". Then foul calls x, which
  // removes b, so the outer send goes on with c: a + abc + x + c.
  plans_['a'] = [this] {
    sender_->send<tip_used>();
    sender_->send<foul>();
  };
  // The next one of the outer send goes away inside the inner one.
  plans_['x'] = [this] { unsubscribe('b'); };
  EXPECT_EQ(calls_of_send(), "aabcxc");
}

TEST_F(GamePacketSenderTest, ThrowingHandlerEndsOnlyItsSend) {
  subscribe('a');
  subscribe('b');
  plans_['a'] = [] { throw std::runtime_error("broken"); };
  EXPECT_THROW(calls_of_send(), std::runtime_error);
  // After the exception the sender must no longer think it is sending, so that removing a handler
  // and the next send work as usual.
  unsubscribe('a');
  EXPECT_EQ(calls_of_send(), "b");
}

TEST_F(GamePacketSenderTest, ClientsMayOutliveIt) {
  std::vector<bool> answers;
  GamePacketClient client;
  client.set_sender(&*sender_);
  client.subscribe<take_confirmed>([&](GameActionData_Bool answer) { answers.push_back(answer.value); });
  GameActionData_Bool yes{true};
  client.send<take_confirmed>(yes);
  {
    GamePacketClient other;
    other.set_sender(&*sender_);
    // This client is destroyed at the end of the block and must take its handler with it, or a
    // false would show up among the answers.
    other.subscribe<take_confirmed>([&] { answers.push_back(false); });
  }
  sender_->send<take_confirmed>(yes);
  sender_.reset();
  // With the sender gone, sending and unsubscribing do nothing. The two answers come from the
  // sends before that.
  client.send<take_confirmed>(yes);
  client.unsubscribe_all();
  EXPECT_THAT(answers, ElementsAre(true, true));
}

}  // namespace
}  // namespace zarno::game::logic
