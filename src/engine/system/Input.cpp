#include "engine/system/Input.h"

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"
#include "engine/system/XServer.h"
#include "engine/widgets/InputField.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <deque>
#include <optional>
#include <utility>

namespace engine {

namespace {

// A key or mouse button. It changes at most once a frame, so that every press is seen.
struct Switch {
	bool isHeld = false;
	bool hasChanged = false;

	bool WentDown() const { return isHeld && hasChanged; }
	bool WentUp() const { return !isHeld && hasChanged; }
};

struct Readings {
	std::array<Switch, static_cast<std::size_t>(Key::Count)> keys;
	std::array<Switch, 8> buttons; // of the mouse; the first follows finger 0
	std::vector<Touch> touches;
	Vector2 mouse;
	bool isMouseAway = false; // has left the window
	bool isTyping = false;    // a text field had the focus when the frame began
	std::vector<InputEvent> events;
};

Readings readings;
std::deque<InputEvent> waitingEvents;
// The system's names of the fingers that are down; the index is our fingerId. The first finger also acts as the mouse.
std::vector<std::optional<SDL_FingerID>> fingerNames;

enum class Taken {
	Yes,
	Ignored, // changes nothing, or is of no use to widgets
	Later,   // would hide an earlier event of this frame
};

Taken Turn(Switch &target, bool down) {
	if (target.isHeld == down)
		return Taken::Ignored;
	if (target.hasChanged)
		return Taken::Later;
	target = {down, true};
	return Taken::Yes;
}

Touch *FindTouch(int finger) {
	const auto touch = std::find_if(readings.touches.begin(), readings.touches.end(),
		[finger](const Touch &candidate) { return candidate.fingerId == finger; });
	return touch == readings.touches.end() ? nullptr : &*touch;
}

void MoveTouch(Touch &touch, Vector2 position) {
	if (position != touch.position && touch.phase == TouchPhase::Stationary)
		touch.phase = TouchPhase::Moved;
	touch.deltaPosition += position - touch.position;
	touch.position = touch.rawPosition = position;
}

Taken TakePointer(const InputEvent &event) {
	if (event.button > 0) {
		const auto button = static_cast<std::size_t>(event.button);
		if (button >= readings.buttons.size() || event.kind == InputEvent::Kind::PointerMove)
			return Taken::Ignored;
		const Taken taken = Turn(readings.buttons[button], event.kind == InputEvent::Kind::PointerDown);
		return taken == Taken::Later ? taken : Taken::Ignored;
	}

	Touch *touch = FindTouch(event.finger);
	const bool isDown = touch && touch->phase != TouchPhase::Ended;
	if (event.kind == InputEvent::Kind::PointerDown) {
		if (touch)
			return isDown ? Taken::Ignored : Taken::Later;
		Touch began;
		began.fingerId = event.finger;
		began.position = began.rawPosition = event.position;
		began.deltaTime = Clock::UnscaledDelta();
		began.tapCount = 1;
		readings.touches.push_back(began);
	} else if (event.kind == InputEvent::Kind::PointerUp) {
		if (!isDown)
			return Taken::Ignored;
		if (touch->phase == TouchPhase::Began)
			return Taken::Later;
		MoveTouch(*touch, event.position);
		touch->phase = TouchPhase::Ended;
	} else if (isDown) {
		MoveTouch(*touch, event.position);
	} else if (event.finger != 0) {
		return Taken::Ignored; // only the mouse moves without a press
	}
	if (event.finger == 0) {
		readings.mouse = event.position;
		if (event.kind != InputEvent::Kind::PointerMove)
			readings.buttons[0] = {event.kind == InputEvent::Kind::PointerDown, true};
	}
	return Taken::Yes;
}

Taken TakeEvent(const InputEvent &event) {
	switch (event.kind) {
	case InputEvent::Kind::KeyDown:
	case InputEvent::Kind::KeyUp: {
		const bool down = event.kind == InputEvent::Kind::KeyDown;
		const Taken taken = Turn(readings.keys.at(static_cast<std::size_t>(event.key)), down);
		// A held key repeats its press, which text fields need.
		return taken == Taken::Ignored && down ? Taken::Yes : taken;
	}
	case InputEvent::Kind::PointerDown:
	case InputEvent::Kind::PointerMove:
	case InputEvent::Kind::PointerUp:
		return TakePointer(event);
	case InputEvent::Kind::PointersLost:
		readings.touches.clear();
		readings.buttons = {};
		break;
	case InputEvent::Kind::Text:
	case InputEvent::Kind::Wheel:
		break;
	}
	return Taken::Yes;
}

void BeginReadings() {
	for (Switch &key : readings.keys)
		key.hasChanged = false;
	for (Switch &button : readings.buttons)
		button.hasChanged = false;
	std::erase_if(readings.touches, [](const Touch &touch) { return touch.phase == TouchPhase::Ended; });
	for (Touch &touch : readings.touches) {
		touch.phase = TouchPhase::Stationary;
		touch.deltaPosition = {};
		touch.deltaTime = Clock::UnscaledDelta();
	}
	readings.isTyping = InputField::Focused() != nullptr;
	readings.events.clear();
}

constexpr std::pair<SDL_Scancode, Key> otherKeys[] = {
	{SDL_SCANCODE_0, Key::Digit0},
	{SDL_SCANCODE_SPACE, Key::Space},
	{SDL_SCANCODE_RETURN, Key::Enter},
	{SDL_SCANCODE_KP_ENTER, Key::Enter},
	{SDL_SCANCODE_ESCAPE, Key::Escape},
	{SDL_SCANCODE_AC_BACK, Key::Escape}, // a phone's back button
	{SDL_SCANCODE_TAB, Key::Tab},
	{SDL_SCANCODE_BACKSPACE, Key::Backspace},
	{SDL_SCANCODE_DELETE, Key::Delete},
	{SDL_SCANCODE_LEFT, Key::Left},
	{SDL_SCANCODE_RIGHT, Key::Right},
	{SDL_SCANCODE_UP, Key::Up},
	{SDL_SCANCODE_DOWN, Key::Down},
	{SDL_SCANCODE_KP_4, Key::Left},
	{SDL_SCANCODE_KP_6, Key::Right},
	{SDL_SCANCODE_KP_8, Key::Up},
	{SDL_SCANCODE_KP_2, Key::Down},
	{SDL_SCANCODE_HOME, Key::Home},
	{SDL_SCANCODE_END, Key::End},
	{SDL_SCANCODE_LSHIFT, Key::LeftShift},
	{SDL_SCANCODE_RSHIFT, Key::RightShift},
	{SDL_SCANCODE_LCTRL, Key::LeftControl},
	{SDL_SCANCODE_RCTRL, Key::RightControl},
};

// Goes by the place on the keyboard, so that W A S D lie together on every layout.
Key ToKey(SDL_Scancode code) {
	struct Row {
		SDL_Scancode first, last;
		Key key;
	};
	for (const Row &row : {Row{SDL_SCANCODE_A, SDL_SCANCODE_Z, Key::A},
			 Row{SDL_SCANCODE_1, SDL_SCANCODE_9, Key::Digit1}, Row{SDL_SCANCODE_F1, SDL_SCANCODE_F12, Key::F1}})
		if (code >= row.first && code <= row.last)
			return static_cast<Key>(static_cast<int>(row.key) + code - row.first);
	for (const auto &[scancode, key] : otherKeys)
		if (scancode == code)
			return key;
	return Key::None;
}

// Converts the window's own units, from the top left, to pixels from the lower left.
Vector2 ToPixels(int x, int y) {
	int width = 0, height = 0;
	if (auto *window = static_cast<SDL_Window *>(Window::Native()))
		SDL_GetWindowSize(window, &width, &height);
	if (width < 1 || height < 1)
		return {};
	return {static_cast<float>(x) * static_cast<float>(Screen::Width()) / static_cast<float>(width),
		static_cast<float>(height - 1 - y) * static_cast<float>(Screen::Height()) / static_cast<float>(height)};
}

void FeedMouse(InputEvent::Kind kind, int x, int y, int sdlButton = SDL_BUTTON_LEFT) {
	const int button = sdlButton == SDL_BUTTON_RIGHT ? 1 : sdlButton == SDL_BUTTON_MIDDLE ? 2 : sdlButton - 1;
	Input::Feed({.kind = kind, .position = ToPixels(x, y), .button = button});
}

void FeedFinger(const SDL_TouchFingerEvent &finger) {
	const InputEvent::Kind kind = finger.type == SDL_FINGERDOWN ? InputEvent::Kind::PointerDown
		: finger.type == SDL_FINGERUP                           ? InputEvent::Kind::PointerUp
																: InputEvent::Kind::PointerMove;
	auto name = std::find(fingerNames.begin(), fingerNames.end(), finger.fingerId);
	if (name == fingerNames.end()) {
		if (kind != InputEvent::Kind::PointerDown)
			return;
		name = std::find(fingerNames.begin(), fingerNames.end(), std::nullopt);
		if (name == fingerNames.end())
			name = fingerNames.insert(name, std::nullopt);
		*name = finger.fingerId;
		Input::touchSupported = true;
	}
	const Vector2 last{static_cast<float>(Screen::Width() - 1), static_cast<float>(Screen::Height() - 1)};
	Input::Feed({.kind = kind,
		.finger = static_cast<int>(name - fingerNames.begin()),
		.position = {finger.x * last.x, (1 - finger.y) * last.y}});
	if (kind == InputEvent::Kind::PointerUp)
		name->reset();
}

// SDL releases keys when the window loses the focus, but may never report the release of fingers and mouse buttons.
void LosePointers() {
	fingerNames.clear();
	Input::Feed({.kind = InputEvent::Kind::PointersLost});
	XServer::ReportMissedLeave(static_cast<SDL_Window *>(Window::Native()));
}

void CloseByUser() {
	bool isHandled = false;
	if (App::closeHandler)
		App::Guard([&isHandled] {
			App::closeHandler();
			isHandled = true;
		});
	if (!isHandled)
		App::Quit();
}

// SDL also reports a window as restored when it stops being maximised, so only a change counts.
void NotePause(bool isMinimised) {
	static bool wasMinimised = false;
	if (std::exchange(wasMinimised, isMinimised) != isMinimised)
		App::Guard([isMinimised] { App::onPause.Raise(isMinimised); });
}

bool IsForWindow(const SDL_KeyboardEvent &event) {
	return event.keysym.scancode == SDL_SCANCODE_F11 ||
		(event.keysym.scancode == SDL_SCANCODE_RETURN && (event.keysym.mod & KMOD_ALT));
}

void TakeKey(const SDL_KeyboardEvent &event) {
	static bool isForWindow = false; // the last press was for the window, and so are its repeats
	const bool isDown = event.type == SDL_KEYDOWN;
	if (isDown && !event.repeat)
		isForWindow = IsForWindow(event);
	if (isDown && isForWindow) {
		if (!event.repeat)
			Window::ToggleFullScreen();
		return;
	}
	// The arrows of the numeric pad walk, whatever Num Lock says, but where text is typed they may be digits.
	const SDL_Scancode code = event.keysym.scancode;
	if (isDown && code >= SDL_SCANCODE_KP_1 && code <= SDL_SCANCODE_KP_0 && SDL_IsTextInputActive())
		return;
	if (const Key key = ToKey(code); key != Key::None)
		Input::Feed({.kind = isDown ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, .key = key});
}

void TakeWindowEvent(const SDL_Event &event) {
	using Kind = InputEvent::Kind;
	switch (event.type) {
	case SDL_QUIT:
		CloseByUser();
		break;
	case SDL_WINDOWEVENT:
		if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_RESTORED)
			NotePause(event.window.event == SDL_WINDOWEVENT_MINIMIZED);
		else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
			LosePointers();
		else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED || event.window.event == SDL_WINDOWEVENT_ENTER)
			XServer::ReportMissedReleases(static_cast<SDL_Window *>(Window::Native()));
		if (event.window.event == SDL_WINDOWEVENT_ENTER || event.window.event == SDL_WINDOWEVENT_LEAVE)
			readings.isMouseAway = event.window.event == SDL_WINDOWEVENT_LEAVE;
		break;
	case SDL_KEYDOWN:
	case SDL_KEYUP:
		TakeKey(event.key);
		break;
	case SDL_TEXTINPUT:
		Input::Feed({.kind = Kind::Text, .text = event.text.text});
		break;
	// SDL may copy finger events as mouse events, and the reverse. The copies are left out.
	case SDL_MOUSEMOTION:
		if (event.motion.which != SDL_TOUCH_MOUSEID)
			FeedMouse(Kind::PointerMove, event.motion.x, event.motion.y);
		break;
	case SDL_MOUSEBUTTONDOWN:
	case SDL_MOUSEBUTTONUP:
		if (event.button.which == SDL_TOUCH_MOUSEID)
			break;
		Input::touchSupported = false;
		FeedMouse(event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp, event.button.x,
			event.button.y, event.button.button);
		break;
	case SDL_MOUSEWHEEL:
		Input::Feed({.kind = Kind::Wheel, .position = {event.wheel.preciseX, event.wheel.preciseY}});
		break;
	case SDL_FINGERDOWN:
	case SDL_FINGERMOTION:
	case SDL_FINGERUP:
		if (event.tfinger.touchId != SDL_MOUSE_TOUCHID)
			FeedFinger(event.tfinger);
		break;
	default:
		break;
	}
}

// Keys belong to the text field that has the focus, until the end of the frame in which it loses the focus.
const Switch &ReadKey(Key key) {
	static const Switch silent;
	const bool isForText = key != Key::Escape && key < Key::F1;
	const bool isSilent = isForText && (readings.isTyping || InputField::Focused());
	return isSilent ? silent : readings.keys.at(static_cast<std::size_t>(key));
}

const Switch &ReadButton(int button) {
	return readings.buttons.at(static_cast<std::size_t>(button));
}

} // namespace

void frame::PollInput() {
	SDL_Event event;
	if (SDL_WasInit(SDL_INIT_VIDEO)) {
		while (!XServer::IsLost() && SDL_PollEvent(&event))
			TakeWindowEvent(event);
		if (XServer::IsLost()) {
			Window::Abandon();
			CloseByUser(); // in every frame, as the first call may end in a message that nobody can answer
		}
		Window::Update();
	}

	BeginReadings();
	while (!waitingEvents.empty()) {
		const Taken taken = TakeEvent(waitingEvents.front());
		if (taken == Taken::Later)
			break; // the later events wait too, so that the order stays
		if (taken == Taken::Yes)
			readings.events.push_back(std::move(waitingEvents.front()));
		waitingEvents.pop_front();
	}
}

void frame::ResetInput() {
	readings = {};
	waitingEvents.clear();
	fingerNames.clear();
}

const std::vector<Touch> &Input::Touches() {
	return readings.touches;
}

Vector2 Input::MousePosition() {
	return readings.mouse;
}

bool Input::IsMouseInside() {
	return !readings.isMouseAway;
}

bool Input::MouseHeld(int button) {
	return ReadButton(button).isHeld;
}

bool Input::MouseDown(int button) {
	return ReadButton(button).WentDown();
}

bool Input::MouseUp(int button) {
	return ReadButton(button).WentUp();
}

bool Input::KeyHeld(Key key) {
	return ReadKey(key).isHeld;
}

bool Input::KeyDown(Key key) {
	return ReadKey(key).WentDown();
}

bool Input::KeyUp(Key key) {
	return ReadKey(key).WentUp();
}

std::string Input::PrintedLetter(Key letter) {
	const int place = static_cast<int>(letter) - static_cast<int>(Key::A);
	const SDL_Keycode printed = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(SDL_SCANCODE_A + place));
	// Keyboards for other scripts have the English letters printed on them, too.
	constexpr SDL_Keycode endOfLatin = 0x250;
	return printed > ' ' && printed < endOfLatin ? SDL_GetKeyName(printed)
												 : std::string(1, static_cast<char>('A' + place));
}

float Input::Axis(const std::string &name) {
	const auto direction = [](Key negative, Key otherNegative, Key positive, Key otherPositive) {
		return static_cast<float>(KeyHeld(positive) || KeyHeld(otherPositive)) -
			static_cast<float>(KeyHeld(negative) || KeyHeld(otherNegative));
	};
	if (name == "Horizontal")
		return direction(Key::A, Key::Left, Key::D, Key::Right);
	if (name == "Vertical")
		return direction(Key::S, Key::Down, Key::W, Key::Up);
	return 0;
}

void Input::Feed(const InputEvent &event) {
	waitingEvents.push_back(event);
}

const std::vector<InputEvent> &Input::Events() {
	return readings.events;
}

} // namespace engine
