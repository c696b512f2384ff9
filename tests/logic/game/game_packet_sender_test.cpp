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
  void subscribe(char name, GameActionId id = take_obj) {
    subscriptions_[name] = sender_->subscribe(id, [this, name](const GameAction&) {
      calls_.push_back(name);
      if (const auto plan = plans_.extract(name)) plan.mapped()();
    });
  }
  void unsubscribe(char name) { sender_->unsubscribe(subscriptions_[name]); }
  std::string calls_of(GameActionId id) {
    calls_.clear();
    sender_->send(id);
    return calls_;
  }

  std::optional<GamePacketSender> sender_{std::in_place};
  std::map<char, std::weak_ptr<GamePacketSender::Subscription>> subscriptions_;
  std::map<char, std::function<void()>> plans_;
  std::string calls_;
};

TEST_F(GamePacketSenderTest, HandlersMayUnsubscribeWhileTheActionIsBrought) {
  for (const char name : {'a', 'b', 'c'}) subscribe(name);
  plans_['a'] = [this] { unsubscribe('b'); };
  EXPECT_EQ(calls_of(take_obj), "ac");

  plans_['a'] = [this] { unsubscribe('a'), unsubscribe('a'); };
  EXPECT_EQ(calls_of(take_obj), "ac");
  EXPECT_EQ(calls_of(take_obj), "c");
  EXPECT_EQ(calls_of(bad_click), "");
}

TEST_F(GamePacketSenderTest, WhoSubscribesDuringTheSendStillGetsTheAction) {
  subscribe('a');
  subscribe('b');
  plans_['a'] = [this] { subscribe('c'); };
  EXPECT_EQ(calls_of(take_obj), "abc");
}

TEST_F(GamePacketSenderTest, HandlersMaySendThemselves) {
  for (const char name : {'a', 'b', 'c'}) subscribe(name);
  subscribe('x', bad_click);
  plans_['a'] = [this] {
    sender_->send(take_obj);
    sender_->send(bad_click);
  };
  // The next one of the outer send goes away inside the inner one.
  plans_['x'] = [this] { unsubscribe('b'); };
  EXPECT_EQ(calls_of(take_obj), "aabcxc");
}

TEST_F(GamePacketSenderTest, ThrowingHandlerEndsOnlyItsSend) {
  subscribe('a');
  subscribe('b');
  plans_['a'] = [] { throw std::runtime_error("broken"); };
  EXPECT_THROW(calls_of(take_obj), std::runtime_error);
  unsubscribe('a');
  EXPECT_EQ(calls_of(take_obj), "b");
}

TEST_F(GamePacketSenderTest, ClientsMayOutliveIt) {
  std::vector<int> taken;
  GamePacketClient client;
  client.set_sender(&*sender_);
  client.subscribe(take_obj, [&](const GameAction& action) { taken.push_back(*action.data<int>()); });
  int number = 7;
  client.send({take_obj, number});
  {
    GamePacketClient other;
    other.set_sender(&*sender_);
    other.subscribe(take_obj, [&](const GameAction&) { taken.push_back(0); });
  }
  sender_->send({take_obj, number});
  sender_.reset();
  client.send({take_obj, number});
  client.unsubscribe_all();
  EXPECT_THAT(taken, ElementsAre(7, 7));
}

}  // namespace
}  // namespace zarno::game::logic
