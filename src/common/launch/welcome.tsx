/** The head of every start screen: the edition's mark and name. */
export const Welcome = ({ name, about }: { name: string; about: string }) => (
  <header class="welcome">
    <span class="welcome-mark">衡</span>
    <h1>{name}</h1>
    <p>{about}</p>
  </header>
);
