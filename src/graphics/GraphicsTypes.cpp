#include "graphics/GraphicsTypes.hpp"

#include "engine/filters/ColorMaps.hpp"
#include "engine/filters/Filters.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "graphics/camera/AspectCamera.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/camera/PlayerCamera.hpp"
#include "graphics/character/Breath.hpp"
#include "graphics/character/CharacterModel.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/Garment.hpp"
#include "graphics/character/PoseController.hpp"
#include "graphics/character/UICharacterModel.hpp"
#include "graphics/effects/BeamController.hpp"
#include "graphics/effects/DistortionParticleController.hpp"
#include "graphics/effects/EffectMovers.hpp"
#include "graphics/effects/IntensiveLine.hpp"
#include "graphics/effects/ParticleField.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/effects/Procession.hpp"
#include "graphics/effects/TrailRenderer.hpp"
#include "graphics/effects/TrailSupport.hpp"
#include "graphics/illustration/CharDetailsAnimation.hpp"
#include "graphics/illustration/CharacterAnimationLoopButton.hpp"
#include "graphics/illustration/Figure.hpp"
#include "graphics/illustration/SceneryImage.hpp"
#include "graphics/stage/Background.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "graphics/stage/BattleSoundField.hpp"
#include "graphics/stage/DemoProductionManager.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "graphics/stage/PhotoStudio.hpp"
#include "graphics/stage/SpareActionScripts.hpp"
#include "graphics/stage/StageWind.hpp"

void AddGraphicsTypes(TypeTable& types) {
    types.Add<ActionView, ApplyCharaRootRotation, AspectCamera, Aura, Background, BattlePicture, BattleSoundField,
              BeamController, Breath, CharacterAnimationLoopButton, CharacterModel, CharacterModelManager, CharacterRig,
              CharDetailsAnimation, CharDetailsAnimationEvent, DemoProductionManager, DistortionParticleController,
              Figure, Garment, GeneralStage, IgnoreParentRotate, IntensiveLine, ObjectExpander, OrvelCamera,
              ParticleField, ParticleSystem, ParticleSystemGenerator, Petals, PhotoStudio, PlayerCamera, PoseController,
              Procession, RenderingColorMap, RenderingGradationMap, Rotate, SceneryImage, StageWind, TrailRenderer,
              TrailSupport, UICharacterModel>();
    AddActionScripts(types);
    AddSpareActionScripts(types);
    AddFilterTypes(types);
}
