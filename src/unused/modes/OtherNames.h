#pragma once
#include "modes/rooms/UIPopup_MakeRoom.h"
#include "modes/rooms/UIPopup_NumberPad_canvas.h"

// Other names of the screens' classes.
using MakeRoomController = UIPopup_MakeRoom;
using NumberPadController = UIPopup_NumberPad_canvas;
