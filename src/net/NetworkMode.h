#pragma once

#include <atomic>
#include <cstdint>

namespace tolvaren {

enum class NetworkMode : std::uint8_t {
	SingleplayerClient, // alone: runs every rule and sends nothing
	MultiplayerClient,  // a guest: sends its input, and shows what the host tells
	HostClient,         // runs every rule and tells the guests
};

// Any thread reads it; WorldNetwork sets it.
inline std::atomic<NetworkMode> activeWorldNetMode = NetworkMode::SingleplayerClient;

// !IsGuest() means that this device runs the rules, alone or as a host.
inline bool IsGuest() {
	return activeWorldNetMode == NetworkMode::MultiplayerClient;
}
inline bool IsHost() {
	return activeWorldNetMode == NetworkMode::HostClient;
}
inline bool IsAlone() {
	return activeWorldNetMode == NetworkMode::SingleplayerClient;
}

} // namespace tolvaren
